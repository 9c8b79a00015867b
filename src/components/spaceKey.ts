import { Platform, type PressableProps } from 'react-native';

/** Browsers press buttons with the space bar; choices to tick have to hear it themselves. */
export const pressedBySpace = (press: () => void): PressableProps =>
  Platform.OS === 'web'
    ? ({
        onKeyDownCapture: (event: KeyboardEvent) => {
          if (event.key !== ' ') return;
          event.preventDefault();
          press();
        },
      } as PressableProps)
    : {};
