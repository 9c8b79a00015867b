import { useEffect, useEffectEvent } from 'react';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Calls the function, such as `reload` of `useLoad`, whenever the user returns to the screen. Not when it opens. */
export function useReturn(navigation: ScreenNavigation, act: () => void): void {
  const comeBack = useEffectEvent(act);
  useEffect(() => {
    let isAway = false;
    const stops = [
      navigation.addListener('blur', () => {
        isAway = true;
      }),
      navigation.addListener('focus', () => {
        if (isAway) comeBack();
        isAway = false;
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [navigation]);
}
