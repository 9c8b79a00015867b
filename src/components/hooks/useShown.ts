import { useEffect, useEffectEvent } from 'react';
import { useReturn } from '#/components/hooks/useReturn';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Calls the function when the screen opens and whenever the user returns to it. */
export function useShown(navigation: ScreenNavigation, act: () => void): void {
  const show = useEffectEvent(act);
  useEffect(() => {
    if (navigation.isFocused()) show();
  }, [navigation]);
  useReturn(navigation, act);
}
