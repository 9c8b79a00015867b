import { Pressable, type PressableProps } from 'react-native';
import { endTyping } from '#/components/button/endTyping';

/** Opens a card that has controls of its own. Keyboards and screen readers only find a card with a `role`. */
export const CardPress = ({ role, ...rest }: PressableProps) => (
  <Pressable role={role} accessible={!!role} tabIndex={role ? 0 : -1} onPressIn={endTyping} {...rest} />
);
