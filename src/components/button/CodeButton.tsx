import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  /** Seconds until another code may be sent. */
  left: number;
  disabled?: boolean;
  onPress: () => void;
  style?: StyleProp<TextStyle>;
}

/** Sends a check code, or says how long the next one has to wait. */
export function CodeButton({ left, disabled = left > 0, onPress, style }: Props) {
  return (
    <Text
      role="button"
      aria-disabled={disabled}
      size="h4"
      color={disabled ? 'light' : 'dark'}
      onPress={disabled ? undefined : onPress}
      style={style}
    >
      {left > 0 ? $t({ defaultMessage: '重新发送{left}s' }, { left }) : $t({ defaultMessage: '发送验证码' })}
    </Text>
  );
}
