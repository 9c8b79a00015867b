import type { ImagePickerOptions } from 'expo-image-picker';
import type { ReactNode } from 'react';
import { type ColorValue, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { allowCamera } from '#/components/media/allowCamera';
import { ActionSheet } from '#/components/overlay/ActionSheet';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { isTablet } from '#/components/theme/appWindow';
import { commonStyles } from '#/components/theme/commonStyles';
import { scaleSize } from '#/components/theme/sizeScale';
import { deviceMessageOf } from '#/devices/deviceMessage';
import type { Crop, PickedFile } from '#/devices/pictures/takeFiles';
import { $t } from '#/services/text/intl';

/** Loaded when the user takes a picture. */
const tools = () => import('#/devices/pictures/takeFiles');

function complain(error: unknown): void {
  console.warn(error);
  const message = deviceMessageOf(error, $t({ defaultMessage: '无法读取图片或视频，请重试' }));
  Modal.error(message);
}

interface Props extends Crop, Omit<ImagePickerOptions, 'mediaTypes' | 'selectionLimit'> {
  /** The number of existing pictures. */
  amount?: number;
  maxFiles?: number;
  onSelect: (files: PickedFile[]) => void;
  /** Also offers films from the album. */
  enableVideo?: boolean;
  /** Only takes and offers films. */
  onlyVideo?: boolean;
  /** Other sources of pictures, which add the chosen ones themselves. */
  elsewhere?: readonly { label: string; open: () => void }[];
  disabled?: boolean;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
  /** Replaces the picture of the button. */
  children?: ReactNode;
}

/** A button that adds pictures from the camera or the album. */
export function Camera({
  amount = 0,
  maxFiles = 5,
  onSelect,
  enableVideo = false,
  onlyVideo = false,
  elsewhere = [],
  disabled = false,
  cropping,
  width,
  height,
  color = '#fff',
  style,
  children,
  ...albumOptions
}: Props) {
  const ask = () => {
    if (amount && amount >= maxFiles)
      return Modal.error($t({ defaultMessage: '最多可上传{maxFiles}张图片' }, { maxFiles }));
    // Loads the tools while the user chooses. A failure is reported after the choice.
    tools().catch(() => {});
    const photo = async () => {
      if (!(await allowCamera($t({ defaultMessage: '使用拍照功能需要开启设备的相机权限' })))) return [];
      const { takeFilm, takePhoto } = await tools();
      return onlyVideo ? takeFilm() : takePhoto({ cropping, width, height });
    };
    const album = async () =>
      (await tools()).chooseFromAlbum({
        ...albumOptions,
        mediaTypes: onlyVideo ? ['videos'] : enableVideo ? ['images', 'videos'] : ['images'],
        selectionLimit: maxFiles - amount,
      });
    const options = [
      { label: onlyVideo ? $t({ defaultMessage: '录像' }) : $t({ defaultMessage: '相机' }), take: photo },
      { label: $t({ defaultMessage: '从相册中选择' }), take: album },
      ...elsewhere.map(({ label, open }) => ({ label, open })),
    ];
    ActionSheet.show({ options, renderItem: ({ label }) => label, keyExtractor: ({ label }) => label }, (option) => {
      if (!option) return;
      if ('open' in option) return option.open();
      void option.take().then((files) => files.length && onSelect(files), complain);
    });
  };

  return (
    <Touchable
      aria-label={onlyVideo ? $t({ defaultMessage: '添加视频' }) : $t({ defaultMessage: '添加图片' })}
      disabled={disabled}
      onPress={ask}
      style={[!children && (isTablet() ? styles.tablet : commonStyles.headerBtn), style]}
    >
      {children ?? <Icon name="camera" size={isTablet() ? 36 : 24} color={color} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({ tablet: { paddingHorizontal: scaleSize(30) } });
