import { Keyboard, Platform, Pressable, type PressableProps } from 'react-native';

/**
 * On phones a press leaves the focus in a field. Closing the keyboard hands its quantity over before the card opens.
 */
const endTyping = Platform.OS === 'web' ? undefined : () => Keyboard.dismiss();

/** Opens a card that has controls of its own. Keyboards and screen readers only find a card with a `role`. */
export const CardPress = ({ role, ...rest }: PressableProps) => (
  <Pressable role={role} accessible={!!role} tabIndex={role ? 0 : -1} onPressIn={endTyping} {...rest} />
);
