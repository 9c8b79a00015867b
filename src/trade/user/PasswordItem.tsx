import type { ReactNode } from 'react';
import { Pressable, StyleSheet, type TextInputProps, View } from 'react-native';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { light_color, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** What a password must hold is said, not checked: the password service has the last word. */
function PasswordRuleHelp() {
  return (
    <View style={styles.rules}>
      <Text size="h3" color="dark" fontWeight="bold">
        {$t({ defaultMessage: '密码限制位数为6~20位，必须包含以下任意2项：' })}
      </Text>
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '1.大写字母A-Z或小写字母a-z' })}
      </Text>
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '2.数字0-9' })}
      </Text>
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '3.特殊字母符号~!@#$%^&*' })}
      </Text>
    </View>
  );
}

const explain = () =>
  Modal.alert($t({ defaultMessage: '提示' }), <PasswordRuleHelp />, [{ text: $t({ defaultMessage: '确定' }) }]);

/** A title that tells the rule for passwords when it is pressed. */
export const NewPasswordTitle = () => (
  <Pressable role="button" onPress={explain} style={styles.title}>
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '新密码' })}
    </Text>
    <Icon name="tip" size={scaleSize(30)} color={light_color} />
  </Pressable>
);

interface Props extends Pick<TextInputProps, 'placeholder' | 'maxLength' | 'value' | 'onChangeText'> {
  title: string;
  /** Shown in place of the title, which stays the field's name. */
  heading?: ReactNode;
  /** The password in use, not one that is being chosen. */
  current?: boolean;
}

export const PasswordItem = ({ title, heading = title, current = false, ...field }: Props) => (
  <InputItem
    {...field}
    title={heading}
    aria-label={title}
    secureTextEntry
    autoComplete={current ? 'current-password' : 'new-password'}
    autoCapitalize="none"
    autoCorrect={false}
  />
);

const styles = StyleSheet.create({
  rules: { alignSelf: 'stretch', gap: whitespace_xs },
  title: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
});
