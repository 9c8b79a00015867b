import type { GestureResponderEvent } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';

/** Where the screen was touched last, as a part of its height. */
let lastPress = 1;

/** Stands at the root of the app, where it sees every touch and takes none. */
export const notePress = ({ nativeEvent }: GestureResponderEvent): boolean => {
  lastPress = nativeEvent.pageY / appWindow().height;
  return false;
};

/** Whether the button that was pressed last lies where notices usually appear. */
export const wasUpperThirdPressed = (): boolean => lastPress > 0.1 && lastPress < 0.4;
