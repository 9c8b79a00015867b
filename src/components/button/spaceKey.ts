import { type GestureResponderEvent, Platform, type PressableProps } from 'react-native';

/** Browsers press buttons with the space bar; what is ticked, turned to or picked from a menu has to hear it itself. */
export const pressedBySpace = (press: PressableProps['onPress']): object =>
  Platform.OS === 'web' && press
    ? {
        onKeyDownCapture: (event: KeyboardEvent & GestureResponderEvent) => {
          // A button within has its own.
          if (event.key !== ' ' || event.target !== event.currentTarget) return;
          event.preventDefault();
          if (!event.repeat) press(event);
        },
      }
    : {};
