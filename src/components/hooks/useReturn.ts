import { useEffect, useEffectEvent } from 'react';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Calls the function, such as `reload` of `useLoad`, whenever the user returns to the screen. Not when it opens. A
 * `ListView` does so itself.
 */
export function useReturn(
  navigation: Pick<ScreenNavigation, 'addListener' | 'isFocused'> | undefined,
  act: () => unknown,
): void {
  const comeBack = useEffectEvent(act);
  useEffect(() => {
    if (!navigation) return;
    // A screen may open below another one.
    let isAway = !navigation.isFocused();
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
