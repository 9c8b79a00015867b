import { type ChangeEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { ViewfinderProps } from '#/devices/camera/Viewfinder.native';
import { pixelsOf } from '#/devices/camera/watchCamera';
import { $t } from '#/services/text/intl';

/** Reads a code from a picture, for browsers without a camera. */
export function CodeFromPicture({ symbologies, onDetect }: Pick<ViewfinderProps, 'symbologies' | 'onDetect'>) {
  const read = async (file: File) => {
    const { readCode } = await import('#/devices/camera/readCodes');
    const bitmap = await createImageBitmap(file);
    return readCode(pixelsOf(bitmap, bitmap), symbologies);
  };
  const { run } = useRequest(read, {
    onSuccess: (code) => (code ? onDetect(code) : Modal.error($t({ defaultMessage: '图片中没有识别到条码' }))),
  });
  const input = useRef<HTMLInputElement>(null);
  const take = ({ target }: ChangeEvent<HTMLInputElement>) => {
    if (target.files?.[0]) run(target.files[0]);
    // Otherwise the browser wouldn't report the same picture a second time.
    target.value = '';
  };

  return (
    <View style={styles.foot}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '没有可用的相机' })}
      </Text>
      <View style={styles.button}>
        <Button type="primary" onPress={() => input.current?.click()}>
          {$t({ defaultMessage: '选择条码图片' })}
        </Button>
      </View>
      <input ref={input} type="file" accept="image/*" hidden onChange={take} />
    </View>
  );
}

const styles = StyleSheet.create({
  // Below the range of the scan line.
  foot: {
    flex: 1,
    justifyContent: 'flex-end',
    alignItems: 'center',
    gap: whitespace_lg,
    paddingBottom: scaleSize(200),
  },
  button: { width: scaleSize(360) },
});
