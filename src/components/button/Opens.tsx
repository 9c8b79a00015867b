import { View, type ViewProps } from 'react-native';
import { CardPress } from '#/components/button/CardPress';

/** A part of a card that opens it, or a plain view without `onPress`. */
export const Opens = ({ onPress, role, ...rest }: ViewProps & { onPress?: () => void }) =>
  onPress ? <CardPress role={role} onPress={onPress} {...rest} /> : <View {...rest} />;
