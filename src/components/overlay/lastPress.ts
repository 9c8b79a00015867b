import type { GestureResponderEvent } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';

/** The vertical position of the last touch, as a fraction of the screen's height. */
let lastPress = 1;

/** Records each touch. The app's root passes it to React Native, which calls it before any other element. */
export const notePress = ({ nativeEvent }: GestureResponderEvent): boolean => {
  lastPress = nativeEvent.pageY / appWindow().height;
  return false;
};

/** Returns whether the last touch was where notices are usually shown. */
export const wasUpperThirdPressed = (): boolean => lastPress > 0.1 && lastPress < 0.4;
