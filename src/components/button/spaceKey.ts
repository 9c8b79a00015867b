import { type GestureResponderEvent, Platform, type PressableProps } from 'react-native';

/** Presses checkboxes, radios, tabs and menu items with the space bar. React Native only does that for buttons. */
export const pressedBySpace = (press: PressableProps['onPress']): object =>
  Platform.OS === 'web' && press
    ? {
        onKeyDownCapture: (event: KeyboardEvent & GestureResponderEvent) => {
          // The key was pressed on an element inside.
          if (event.key !== ' ' || event.target !== event.currentTarget) return;
          event.preventDefault();
          if (!event.repeat) press(event);
        },
      }
    : {};
