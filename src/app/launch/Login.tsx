import { useRef, useState } from 'react';
import { Keyboard, Pressable, ScrollView, StyleSheet, type TextInput, View } from 'react-native';
import { LogoHeader, launchStyles } from '#/app/launch/BookCode';
import { askForCode, getToken } from '#/app/launch/credentials';
import { EntryField } from '#/app/launch/EntryField';
import type { SignInRequest } from '#/app/launch/signIn';
import { Button } from '#/components/button/Button';
import { PressArea } from '#/components/button/PressArea';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { getVersion } from '#/services/platform/appEnvironment';
import { hasFreePhones } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { isAnyPhone, isMobile } from '#/services/user/phone';
import type { TokenReply } from '#/services/user/signIn';

/** The account set, and its last user. */
export interface LastAccount {
  region: string;
  bookCode: string;
  /** 0 before the first sign-in. */
  type: 0 | 1 | 2;
  username: string;
}

interface Props {
  data: LastAccount;
  onSubmit: (signedIn: Pick<SignInRequest, 'token' | 'type' | 'username'>) => Promise<void>;
  onChangeBookCode: () => void;
}

const userTypes = () =>
  [
    [1, $t({ defaultMessage: '门店用户' })],
    [2, $t({ defaultMessage: '批发客户' })],
  ] as const;

/** Asks for name and password, and passes on the tokens for them. */
export default function Login({ data, onSubmit, onChangeBookCode }: Props) {
  const [type, setType] = useState<1 | 2>(data.type || 1);
  const [username, setUsername] = useState(data.username);
  const [password, setPassword] = useState('');
  const [passwordShown, setPasswordShown] = useState(false);
  const passwordInput = useRef<TextInput>(null);

  const name = username.trim();
  const credentials = { bookCode: data.bookCode, type, username: name, password };
  const { run: enter } = useRequest((token: TokenReply) => onSubmit({ token, type, username: name }));
  const { run: signIn } = useRequest(
    async () => {
      const token = await getToken(credentials);
      if (token.mfa_id) return token;
      await onSubmit({ token, type, username: name });
    },
    {
      async onSuccess(waiting) {
        const token = waiting && (await askForCode(credentials, waiting));
        if (token) void enter(token);
      },
    },
  );
  /** Users who sign in with a name of the account set confirm their identity there, all others by phone. */
  const isPhone = hasFreePhones(data.bookCode) ? isAnyPhone : isMobile;
  const resetPassword = () =>
    type === 1 && name && !isPhone(name)
      ? navigate('user/update-password', { bookCode: data.bookCode })
      : navigate('user/update-user-center-password');

  const complete = name !== '' && password !== '';
  const submit = () => {
    if (!complete) return;
    Keyboard.dismiss();
    signIn();
  };

  return (
    <Form style={launchStyles.form}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <LogoHeader />
        <View style={launchStyles.fields}>
          <View style={styles.types} role="tablist">
            {userTypes().map(([value, label]) => (
              <Pressable
                key={value}
                role="tab"
                aria-selected={value === type}
                style={[styles.type, value === type && styles.chosenType]}
                onPress={() => setType(value)}
              >
                <Text
                  size="h1"
                  color={value === type ? 'dark' : 'light'}
                  fontWeight={value === type ? 'bold' : undefined}
                >
                  {label}
                </Text>
              </Pressable>
            ))}
          </View>
          <EntryField
            label={$t({ defaultMessage: '用户名或手机号' })}
            value={username}
            onChangeText={setUsername}
            autoComplete="username"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => passwordInput.current?.focus()}
          />
          <EntryField
            label={$t({ defaultMessage: '密码' })}
            inputRef={passwordInput}
            value={password}
            onChangeText={setPassword}
            secureTextEntry={!passwordShown}
            autoComplete="current-password"
            onSubmitEditing={submit}
          >
            <Pressable
              style={styles.reveal}
              role="button"
              aria-label={passwordShown ? $t({ defaultMessage: '隐藏密码' }) : $t({ defaultMessage: '显示密码' })}
              onPress={() => setPasswordShown(!passwordShown)}
            >
              <Text size="h3" color="grey">
                {passwordShown ? $t({ defaultMessage: '隐藏' }) : $t({ defaultMessage: '显示' })}
              </Text>
            </Pressable>
          </EntryField>
          <Button size="lg" type="primary" disabled={!complete} onPress={submit}>
            {$t({ defaultMessage: '登录' })}
          </Button>
          <PressArea onPress={resetPassword} style={styles.reset}>
            <Text size="h3" color="grey">
              {$t({ defaultMessage: '忘记密码' })}
            </Text>
          </PressArea>
          <View style={styles.accountSet}>
            <Text size="h3" color="light">
              {$t({ defaultMessage: '账套 {bookCode}' }, { bookCode: data.bookCode })}
            </Text>
            <PressArea onPress={onChangeBookCode}>
              <Text size="h3" color="primary">
                {$t({ defaultMessage: '切换账套' })}
              </Text>
            </PressArea>
          </View>
        </View>
        <Text size="sm" color="light" style={styles.version}>
          {$t({ defaultMessage: '版本 {version}' }, { version: getVersion() })}
        </Text>
      </ScrollView>
    </Form>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  types: { flexDirection: 'row', gap: scaleSize(48) },
  type: { paddingVertical: scaleSize(16), borderBottomWidth: 2, borderBottomColor: 'transparent' },
  chosenType: { borderBottomColor: primary_color },
  reveal: { height: '100%', justifyContent: 'center', paddingHorizontal: scaleSize(30) },
  reset: { alignSelf: 'center' },
  accountSet: { flexDirection: 'row', justifyContent: 'space-between' },
  version: { marginTop: 'auto', paddingVertical: scaleSize(40), textAlign: 'center' },
});
