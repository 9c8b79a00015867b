import type { GestureResponderEvent } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';

/** The vertical position of the last touch, in points; below every screen at first. */
let lastPress = 10_000;

/** Records each touch. The app's root passes it to React Native, which calls it before any other element. */
export const notePress = ({ nativeEvent }: GestureResponderEvent): boolean => {
  lastPress = nativeEvent.pageY;
  return false;
};

/** Returns whether the last touch was where notices are usually shown. */
export function wasUpperThirdPressed(): boolean {
  const { height } = appWindow();
  return lastPress > height * 0.1 && lastPress < height * 0.4;
}

export const lastPressedAt = (): number => lastPress;
