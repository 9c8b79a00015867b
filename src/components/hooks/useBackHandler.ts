import { NavigationContext } from '@react-navigation/native';
import { type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import { onBackKey } from '#/components/overlay/backKey';

/** Hears the back key while the screen is the one in front. The key does nothing else while the result holds true. */
export function useBackHandler(handler?: () => void): RefObject<boolean> {
  const taken = useRef(false);
  const navigation = use(NavigationContext);
  const press = useEffectEvent(() => {
    if (navigation?.isFocused() === false) return false;
    handler?.();
    return taken.current;
  });
  useEffect(() => onBackKey(() => press()), []);
  return taken;
}
