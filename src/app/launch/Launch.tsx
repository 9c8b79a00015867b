import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { BookCode } from '#/app/launch/BookCode';
import Login, { type LastAccount } from '#/app/launch/Login';
import { signInWithToken } from '#/app/launch/signIn';
import { type LaunchStep, openAccountSet, start } from '#/app/launch/start';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { primary_color, whitespace } from '#/components/theme/themeTokens';
import type { UserEnv } from '#/services/platform/appEnvironment';
import { updateBookCode } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface AccountSet {
  bookCode: string;
  region: string;
  config: UserEnv;
}

function lastAccount(): LastAccount {
  const { region, bookCode, type, userCode } = getSession().login;
  return { region, bookCode, type, username: userCode };
}

/** The first screen. It signs in with the stored tokens, or asks for the missing data. */
export function Launch() {
  const [step, setStep] = useState<LaunchStep>('loading');
  const [progress, setProgress] = useState('');
  const [account, setAccount] = useState(lastAccount);

  useEffect(() => {
    start(setProgress).then(setStep);
  }, []);

  const confirmBookCode = async ({ bookCode, region, config }: AccountSet) => {
    const sameSet = bookCode === account.bookCode && region === account.region;
    // Tokens belong to one account set and aren't sent to another.
    dispatch(updateBookCode({ bookCode, region, ...(!sameSet && { access_token: '', refresh_token: '' }) }));
    if (await openAccountSet(config, setProgress)) return;
    setAccount({ ...account, bookCode, region });
    setStep('login');
  };

  if (step === 'bookCode') return <BookCode progress={progress} defaultValue={account} onSubmit={confirmBookCode} />;
  if (step === 'login')
    return (
      <Login
        data={account}
        onSubmit={(signedIn) => signInWithToken({ ...account, ...signedIn })}
        onChangeBookCode={() => setStep('bookCode')}
      />
    );
  return (
    <Page style={styles.loading}>
      <ActivityIndicator size="large" color={primary_color} />
      <Text color="grey">
        {progress ? $t({ defaultMessage: '更新：{progress}' }, { progress }) : $t({ defaultMessage: '正在登录' })}
      </Text>
    </Page>
  );
}

const styles = StyleSheet.create({
  loading: { justifyContent: 'center', alignItems: 'center', gap: whitespace },
});
