import { nativeBuildVersion } from 'expo-application';
import { ActivityIndicator, Image, ScrollView, StyleSheet } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color } from '#/components/theme/themeTokens';
import { findUpdate, type UpdateInfo } from '#/screens/homepage/findUpdate';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getEnv, getVersion } from '#/services/platform/appEnvironment';
import { appManifest } from '#/services/platform/buildConfig';
import type { AvailableUpdate } from '#/services/platform/hotUpdate';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import splash from '#assets/img/splash.png';

/** Loaded on demand, as only phones need it. */
const downloadPackage = async (): Promise<void> => {
  const { handleDownload } = await import('#/components/web/downloadPackage');
  await handleDownload().catch((error) => console.warn(error));
};

async function install(download: NonNullable<AvailableUpdate['download']>): Promise<void> {
  const update = async () => (await download()).install('immediate');
  try {
    await during($t({ defaultMessage: '下载更新中' }), update());
  } catch (error) {
    tellFailure(error);
  }
}

/** Shows the version of the app, and checks for a newer one. */
function About({ navigation }: ScreenProps) {
  const { data: info, isLoading } = useLoad(findUpdate);

  const update = async () => {
    if (!info) return;
    if (!info.download) {
      if (await confirm($t({ defaultMessage: '请前往下载新的应用版本' }))) await downloadPackage();
    } else if (await confirm($t({ defaultMessage: '是否立即更新' }))) await install(info.download);
  };

  return (
    <Page>
      <ScrollView>
        <Image source={splash} style={styles.logo} />
        <List>
          {/* biome-ignore lint/plugin: the app keeps its name. */}
          <ListItem title="Tamblo零售" />
          <ListItem title={$t({ defaultMessage: '版本' })} extra={getVersion()} />
          <ListItem title={$t({ defaultMessage: '版本代码' })} extra={nativeBuildVersion ?? appManifest.dist} />
          <ListItem
            title={$t({ defaultMessage: '更新' })}
            arrow
            onPress={update}
            extra={isLoading ? <ActivityIndicator size="small" color={grey_color} /> : <Status info={info} />}
          />
          <ListItem
            title={$t({ defaultMessage: '隐私协议' })}
            arrow
            onPress={() => navigation.navigate('user/privacy')}
          />
          {hasFeature('fullUpdate', getEnv().bookCode) && (
            <ListItem title={$t({ defaultMessage: '全量更新' })} arrow onPress={downloadPackage} />
          )}
        </List>
      </ScrollView>
    </Page>
  );
}

function Status({ info }: { info: UpdateInfo }) {
  if (info)
    return (
      <Text size="h3" color="error">
        {$t({ defaultMessage: '有更新可用' })}
      </Text>
    );
  return (
    <Text size="h3" color="grey">
      {info === false ? $t({ defaultMessage: '检查更新失败，请稍后再试' }) : $t({ defaultMessage: '已是最新版本' })}
    </Text>
  );
}

const styles = StyleSheet.create({
  logo: { width: 100, height: 100, marginTop: scaleSize(100), marginBottom: scaleSize(80), alignSelf: 'center' },
});

export const StackScreen = defineScreen({
  name: 'homepage/about',
  component: About,
  options: { title: $t({ defaultMessage: '关于' }) },
});
