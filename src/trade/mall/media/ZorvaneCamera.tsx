import type { ReactNode } from 'react';
import { type ColorValue, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { light_color, lighter_color } from '#/components/theme/themeTokens';
import { Camera } from '#/devices/pictures/Camera';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { tooLarge } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { pickMallPicture } from '#/trade/mall/media/pickMallPicture';
import { type MallMedia, uploadFile } from '#/trade/mall/media/uploads';

interface Props {
  /** Called with pictures or films that a record can hold at once. The upload of files from the device has begun. */
  onSelect: (media: MallMedia[]) => void;
  mediaType?: 'photo' | 'video';
  /** How many more can be added; any number unless given. */
  maxFiles?: number;
  disabled?: boolean;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
  /** Is shown in place of the camera. */
  children?: ReactNode;
}

/** The tile that adds pictures or films from the camera or the album, or pictures that the mall already has. */
export function ZorvaneCamera({
  onSelect,
  mediaType = 'photo',
  maxFiles = Number.POSITIVE_INFINITY,
  disabled,
  color = light_color,
  style,
  children,
}: Props) {
  const isFilm = mediaType === 'video';
  const pickStored = async (from: 'library' | 'gallery') => {
    const picture = await pickMallPicture(from);
    if (picture) onSelect([picture]);
  };
  const upload = (files: PickedFile[]) => {
    const problem = isFilm ? undefined : tooLarge(files);
    if (problem) return Modal.error(problem);
    // Some albums let the user choose more than the limit.
    if (files.length > maxFiles)
      Modal.error($t({ defaultMessage: '最多还能添加{count}个，其余未添加' }, { count: maxFiles }));
    onSelect(files.slice(0, maxFiles).map(uploadFile));
  };
  return (
    <Camera
      // 0 stands for any number.
      maxFiles={Number.isFinite(maxFiles) ? maxFiles : 0}
      onlyVideo={isFilm}
      elsewhere={
        isFilm
          ? []
          : [
              { label: $t({ defaultMessage: '从素材库选择' }), open: () => void pickStored('library') },
              { label: $t({ defaultMessage: '从在线图库选择' }), open: () => void pickStored('gallery') },
            ]
      }
      disabled={disabled}
      onSelect={upload}
      style={[styles.tile, style]}
    >
      {children ?? <Icon name="camera" size={24} color={color} />}
      <Text size="h4" color="grey">
        {isFilm ? $t({ defaultMessage: '添加视频' }) : $t({ defaultMessage: '添加图片' })}
      </Text>
    </Camera>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 100,
    height: 100,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: lighter_color,
    borderRadius: 4,
  },
});
