import { StyleSheet, View } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { light_color } from '#/components/theme/themeTokens';
import { acceptFiles } from '#/devices/pictures/acceptFiles';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { addFiles } from '#/devices/pictures/pictureList';
import type { GalleryImage } from '#/services/documents/images';
import { $t } from '#/services/text/intl';

const MAX_PHOTOS = 5;

interface Props {
  photos: GalleryImage[];
  onChange: (change: (photos: GalleryImage[]) => GalleryImage[]) => void;
  editable?: boolean;
}

/** The photos of a line's goods, in its editor. */
export function LinePhotos({ photos, onChange, editable = true }: Props) {
  const remove = async ({ id }: GalleryImage) => {
    if (await confirm($t({ defaultMessage: '确认移除图片?' }), { type: 'clear' }))
      onChange((now) => now.filter((photo) => photo.id !== id));
  };
  return (
    <Card>
      <View style={styles.title}>
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '商品照片' })}
        </Text>
        {editable && (
          <Camera
            amount={photos.length}
            color={light_color}
            style={styles.camera}
            maxFiles={MAX_PHOTOS}
            onSelect={(files) => {
              if (acceptFiles(files)) onChange((now) => addFiles(now, files, MAX_PHOTOS));
            }}
          />
        )}
      </View>
      <ImagesGallery
        images={photos}
        imageStyle={styles.photo}
        onRemove={editable ? (image) => void remove(image) : undefined}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  camera: { paddingRight: 0 },
  photo: { width: scaleSize(220), height: scaleSize(220), padding: 2 },
});
