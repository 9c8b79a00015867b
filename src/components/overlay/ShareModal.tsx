import { useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useRequest } from '#/components/hooks/useRequest';
import { savePicture } from '#/components/media/savePicture';
import { during } from '#/components/overlay/during';
import { ModalView } from '#/components/overlay/ModalView';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { lighter_color, primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { isAtLeast, posterRequest } from '#/services/mall/sharePoster';
import { uploadMallImages } from '#/services/mall/zorvaneMallService';
import {
  readShareCodeUrlService,
  readShareCodeVersionService,
  resourceWatermark,
} from '#/services/mall/zorvaneShareService';
import { $t } from '#/services/text/intl';
import tooOld from '#assets/img/mini-program-old.png';

interface Props {
  visible: boolean;
  /** Called with false when the mask is pressed. */
  changeVisible: (visible: boolean) => void;
  /** The shared page of the mini-program, with its query. */
  mpPath?: string;
  /** The first version of the mini-program that has the page. */
  lowestMpVersion: string;
  /** The text on the mall's poster. */
  branchName?: string;
  /** Draws the code on the mall's poster, if there is one. */
  systemSetting?: boolean;
}

/** Shares a page of the mall: shows the picture of its code and saves it to the album. */
export function ShareModal({ visible, changeVisible, lowestMpVersion, ...page }: Props) {
  const { picture, version, loading } = useSharedCode(visible, page);
  return (
    <ModalView
      transparent
      mountContainer="parent"
      visible={visible}
      onClose={() => changeVisible(false)}
      aria-label={$t({ defaultMessage: '分享' })}
      style={styles.centre}
    >
      {loading ? (
        <ActivityIndicator size="large" color={lighter_color} />
      ) : picture && version && isAtLeast(version, lowestMpVersion) ? (
        <SharedPicture url={picture} />
      ) : (
        <View style={styles.column}>
          <Image source={tooOld} style={styles.tooOld} />
          <Text size="h3" color="#fff" style={styles.message}>
            {$t({ defaultMessage: '微商城小程序' })}
            {'\n'}
            {$t({ defaultMessage: '版本过低(需{lowestMpVersion}或以上)' }, { lowestMpVersion })}
          </Text>
        </View>
      )}
    </ModalView>
  );
}

const SharedPicture = ({ url }: { url: string }) => (
  <View style={styles.column}>
    <Image
      source={{ uri: url }}
      resizeMode="contain"
      aria-label={$t({ defaultMessage: '分享二维码' })}
      style={styles.picture}
    />
    <Touchable onPress={() => void savePicture(url)} style={styles.button}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '保存至相册' })}
      </Text>
    </Touchable>
  </View>
);

type SharedPage = Pick<Props, 'mpPath' | 'branchName' | 'systemSetting'>;

/** The picture of the code, on the mall's own poster where there is one. */
async function readPicture({ mpPath = '', branchName, systemSetting }: SharedPage): Promise<string | undefined> {
  const [{ result: url }, settings] = await Promise.all([
    readShareCodeUrlService({ page: 'pages/home/index', query: mpPath }),
    systemSetting ? systemSettingRead() : undefined,
  ]);
  const poster = settings?.self_shipped_order_settings;
  if (!poster?.image_url) return url;
  const file = { uri: url, name: `app分享二维码${Date.now()}.jpg`, type: 'image/jpeg' };
  const [stored] = await uploadMallImages({ files: [file] });
  if (!stored) return undefined;
  const composed = resourceWatermark(posterRequest(poster, stored, branchName));
  return (await during($t({ defaultMessage: '请稍等' }), composed)).result;
}

/** Loads the code each time the dialog opens. Where that fails the previous one stays, if it is of the same page. */
function useSharedCode(visible: boolean, page: SharedPage) {
  const [{ picture, path }, setShared] = useState({ picture: '', path: page.mpPath });
  const [version, setVersion] = useState('');
  const quietly = { toast: false, loadingState: true, throttleInterval: 0 };
  const code = useRequest(() => readPicture(page), {
    ...quietly,
    onSuccess: (read) => read && setShared((held) => ({ ...held, picture: read })),
  });
  const published = useRequest(() => readShareCodeVersionService(), {
    ...quietly,
    onSuccess: ({ result }) => setVersion(result?.version ?? ''),
  });

  const read = useEffectEvent(() => {
    if (page.mpPath !== path) setShared({ picture: '', path: page.mpPath });
    void code.run();
    void published.run();
  });
  useEffect(() => {
    if (visible) read();
  }, [visible]);

  return { picture, version, loading: code.loading || published.loading };
}

const styles = StyleSheet.create({
  centre: { alignItems: 'center', justifyContent: 'center' },
  column: { alignItems: 'center', gap: whitespace_lg },
  picture: { width: scaleSize(420), height: scaleSize(420), backgroundColor: '#fff' },
  button: {
    height: scaleSize(74),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(50),
    borderRadius: scaleSize(37),
    backgroundColor: primary_color,
  },
  tooOld: { width: scaleSize(160), height: scaleSize(160) },
  message: { textAlign: 'center', paddingHorizontal: whitespace },
});
