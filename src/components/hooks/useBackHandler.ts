import { NavigationContext } from '@react-navigation/native';
import { type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import { onBackKey } from '#/components/overlay/backKey';

/** Calls the handler on the back key of a focused screen. Setting the returned ref to true keeps the screen open. */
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
