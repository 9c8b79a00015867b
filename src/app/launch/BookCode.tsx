import { useState } from 'react';
import { Image, Keyboard, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { EntryField, entryStyles } from '#/app/launch/EntryField';
import { Button } from '#/components/button/Button';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { Toast } from '#/components/overlay/Toast';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { font_size, light_color } from '#/components/theme/themeTokens';
import { pickColumns } from '#/components/wheel/pickColumns';
import type { UserEnv } from '#/services/platform/appEnvironment';
import { $t } from '#/services/text/intl';
import { getApp, getDeskServerInfo } from '#/services/user/signIn';
import welcome from '#assets/img/welcome.png';

interface Props {
  onSubmit: (accountSet: { bookCode: string; region: string; config: UserEnv }) => Promise<void>;
  /** The progress of a download of newer scripts; empty without one. */
  progress: string;
  defaultValue: { bookCode: string; region: string };
}

/** Asks for the account set and the region of its service desk. */
export function BookCode({ onSubmit, progress, defaultValue }: Props) {
  const [regions] = useState(getDeskServerInfo);
  const [region, setRegion] = useState(() => regions.find(({ code }) => code === defaultValue.region) ?? regions[0]!);
  const [bookCode, setBookCode] = useState(defaultValue.bookCode);

  const { run: confirm, loading } = useRequest(
    async (accountSet: { bookCode: string; region: string }) =>
      onSubmit({ ...accountSet, config: await getApp(accountSet.bookCode, accountSet.region) }),
    { toast: false, loadingState: true },
  );

  const submit = () => {
    Keyboard.dismiss();
    if (/^[0-9]+$/.test(bookCode)) confirm({ bookCode, region: region.code });
    else Toast.info($t({ defaultMessage: '账套号必须为数字' }), 1.5);
  };

  const chooseRegion = async () => {
    const columns = [regions.map(({ name, code }) => ({ label: name, value: code }))];
    const chosen = await pickColumns({ columns, value: [region.code] });
    const found = regions.find(({ code }) => code === chosen?.[0]);
    if (found) setRegion(found);
  };

  return (
    <Form style={launchStyles.form}>
      <ScrollView keyboardShouldPersistTaps="handled">
        <LogoHeader />
        <View style={launchStyles.fields}>
          <Text size="h1" color="dark" fontWeight="bold">
            {$t({ defaultMessage: '输入账套号' })}
          </Text>
          <Pressable
            style={[entryStyles.box, styles.region]}
            role="button"
            aria-label={$t({ defaultMessage: '区域：{name}' }, { name: region.name })}
            onPress={chooseRegion}
          >
            <Text size="h1" color="dark">
              {region.name}
            </Text>
            <Icon name="arrow-down" size={font_size} color={light_color} />
          </Pressable>
          <EntryField
            label={$t({ defaultMessage: '输入账套号' })}
            value={bookCode}
            onChangeText={setBookCode}
            editable={!loading}
            inputMode="numeric"
            onSubmitEditing={submit}
          />
          <Button size="lg" type="primary" disabled={!bookCode} loading={loading} onPress={submit}>
            {progress ? $t({ defaultMessage: '更新中：{progress}' }, { progress }) : $t({ defaultMessage: '确定' })}
          </Button>
        </View>
      </ScrollView>
    </Form>
  );
}

/** The welcome text above both launch forms. */
export function LogoHeader() {
  const { width } = appWindow();
  return (
    <View style={styles.banner}>
      <Image source={welcome} style={{ width, height: (width * 440) / 750 }} />
      <View style={styles.welcome}>
        <Text size={scaleFont(40)} lineHeight={scaleFont(56)} color="dark" fontWeight="bold">
          {$t({ defaultMessage: 'Hi,欢迎来到Tamblo零售' })}
        </Text>
      </View>
    </View>
  );
}

export const launchStyles = StyleSheet.create({
  form: { backgroundColor: '#fff' },
  fields: { paddingHorizontal: scaleSize(60), paddingVertical: scaleSize(40), gap: scaleSize(30) },
});

const styles = StyleSheet.create({
  banner: { flexDirection: 'row' },
  welcome: { position: 'absolute', left: scaleSize(60), top: '50%', marginTop: -scaleFont(56), width: scaleSize(240) },
  region: { justifyContent: 'space-between', paddingHorizontal: scaleSize(30) },
});
