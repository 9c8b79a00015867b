import { useEffect, useEffectEvent } from 'react';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Calls the function when the screen opens and whenever the user returns to it. */
export function useShown(navigation: ScreenNavigation, act: () => void): void {
  const show = useEffectEvent(act);
  useEffect(() => {
    let isShown = false;
    const come = () => {
      if (!isShown) show();
      isShown = true;
    };
    if (navigation.isFocused()) come();
    const stopComing = navigation.addListener('focus', come);
    const stopLeaving = navigation.addListener('blur', () => {
      isShown = false;
    });
    return () => {
      stopComing();
      stopLeaving();
    };
  }, [navigation]);
}
