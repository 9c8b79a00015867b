import { launchImageLibraryAsync } from 'expo-image-picker';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/Button';
import { Modal } from '#/components/Modal';
import { Text } from '#/components/Text';
import { whitespace_lg } from '#/components/themeTokens';
import { useRequest } from '#/components/useRequest';
import type { ViewfinderProps } from '#/devices/camera/Viewfinder.native';
import { pixelsOf } from '#/devices/camera/watchCamera';
import { $t } from '#/services/intl';

/** Reads a code from a picture, in a browser without a camera. */
export function CodeFromPicture({ symbologies, onDetect }: Pick<ViewfinderProps, 'symbologies' | 'onDetect'>) {
  const read = async (file: File) => {
    const { readCode } = await import('#/devices/camera/readCodes');
    const bitmap = await createImageBitmap(file);
    return readCode(pixelsOf(bitmap, bitmap), symbologies);
  };
  const { run } = useRequest(read, {
    onSuccess: (code) => (code ? onDetect(code) : Modal.error($t({ defaultMessage: '图片中没有识别到条码' }))),
  });
  const choose = async () => {
    const { assets } = await launchImageLibraryAsync();
    if (assets?.[0]?.file) run(assets[0].file);
  };

  return (
    <View style={styles.middle}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '没有可用的相机' })}
      </Text>
      <Button type="primary" onPress={() => void choose().catch(console.warn)}>
        {$t({ defaultMessage: '选择条码图片' })}
      </Button>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: 'center', alignItems: 'center', gap: whitespace_lg },
});
