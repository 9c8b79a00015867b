import { Keyboard, Platform } from 'react-native';

/**
 * The `onPressIn` of what opens a card, shows other rows or leaves the screen. On phones a press leaves the focus in a
 * field. Closing the keyboard hands its quantity over first.
 */
export const endTyping = Platform.OS === 'web' ? undefined : () => Keyboard.dismiss();
