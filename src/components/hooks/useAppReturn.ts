import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Calls the function when the user returns from another app, or unlocks the phone, and the screen is the front one. */
export function useAppReturn(navigation: Pick<ScreenNavigation, 'isFocused'> | undefined, act: () => unknown): void {
  const comeBack = useEffectEvent(act);
  useEffect(() => {
    if (!navigation) return;
    let isAway = AppState.currentState === 'background';
    const subscription = AppState.addEventListener('change', (state) => {
      // An iPhone is only "inactive" behind a notice.
      if (state === 'background') isAway = true;
      if (state !== 'active' || !isAway) return;
      isAway = false;
      if (navigation.isFocused()) comeBack();
    });
    return () => subscription.remove();
  }, [navigation]);
}
