import { Keyboard, Platform, Pressable, type PressableProps } from 'react-native';

/** Phones leave the focus in the field. The card takes the typed quantity before it is opened, as in browsers. */
const endTyping = Platform.OS === 'web' ? undefined : () => Keyboard.dismiss();

/** Opens a card that has controls of its own. Keyboards and screen readers find only the one with a `role`. */
export const CardPress = ({ role, ...rest }: PressableProps) => (
  <Pressable role={role} accessible={!!role} tabIndex={role ? 0 : -1} onPressIn={endTyping} {...rest} />
);
