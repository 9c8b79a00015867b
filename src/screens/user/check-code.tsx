import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Button } from '#/components/button/Button';
import { SMSCode } from '#/components/button/SMSCode';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { masked } from '#/services/user/phone';
import { userSMSSendMFA, userSMSSendPrivate } from '#/services/user/userCenterService';

export interface Params<Result = unknown> {
  phone: string;
  /** The sign-in that waits for its second factor. */
  mfa_id?: string;
  /** A private sign-in token, used if there is no such sign-in. */
  token?: string;
  /** Checks the typed code, and resolves to the result of the step. */
  check: (code: string) => Promise<Result>;
  /** Receives the result after the screen has closed. */
  onFinished(result: Result): void;
  /** Called after the screen has closed, with or without a result. */
  onCancel: () => void;
}

async function sendCode({ phone, mfa_id, token }: Params): Promise<void> {
  if (mfa_id) await userSMSSendMFA({ phone, mfa_id });
  else if (token) await userSMSSendPrivate(token, { phone });
  else throw new Error($t({ defaultMessage: '无法发送验证码' }));
}

/** The second step of a sign-in, which asks for the code sent to the user's phone. */
function CheckCode({ navigation, route }: ScreenProps<Params>) {
  const { phone, check, onFinished, onCancel } = route.params;
  const [code, setCode] = useState('');
  const [timing, setTiming] = useState(false);

  const { run: send } = useRequest(() => sendCode(route.params), { toast: false, onSuccess: () => setTiming(true) });
  const { run: submit } = useRequest(check, {
    onSuccess(result) {
      navigation.goBack();
      onFinished(result);
    },
  });

  const leave = useEffectEvent(() => onCancel());
  useEffect(() => {
    void send();
    return () => leave();
  }, []);

  return (
    <SafeAreaView style={styles.page}>
      <Pressable
        role="button"
        aria-label={$t({ defaultMessage: '关闭' })}
        onPress={() => {
          navigation.goBack();
          onCancel();
        }}
        style={styles.close}
      >
        <Icon name="close" size={scaleFont(44)} color={grey_color} />
      </Pressable>
      <Text size="h1" color="dark">
        {$t({ defaultMessage: '验证码已发送至：{phone}' }, { phone: masked(phone) })}
      </Text>
      <WhiteSpace />
      <InputItem
        aria-label={$t({ defaultMessage: '验证码' })}
        placeholder={$t({ defaultMessage: '请输入验证码' })}
        value={code}
        onChangeText={setCode}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        maxLength={6}
        style={styles.code}
        styles={{ container: styles.row }}
        extra={
          <SMSCode onClick={() => void send()} timing={timing} onTimingEnd={() => setTiming(false)} duration={60} />
        }
        onSubmitEditing={() => code && void submit(code)}
      />
      <View style={styles.foot}>
        <Button type="primary" size="lg" disabled={!code} onPress={() => void submit(code)}>
          {$t({ defaultMessage: '确定' })}
        </Button>
      </View>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', paddingHorizontal: whitespace_lg * 2, backgroundColor: '#fff' },
  close: { position: 'absolute', top: whitespace_lg * 2, right: 0, padding: whitespace_lg },
  row: { paddingLeft: 0 },
  code: { textAlign: 'left' },
  foot: { marginTop: whitespace_lg * 2, paddingVertical: whitespace },
});

export const StackScreen = defineScreen({
  name: 'user/check-code',
  component: CheckCode,
  options: { headerShown: false },
});
