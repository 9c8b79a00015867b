import { lazy, type ReactNode, useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { RemoveArea } from '#/components/button/PressArea';
import { ImageViewer } from '#/components/media/ImageViewer';
import { Later } from '#/components/page/Later';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color } from '#/components/theme/themeTokens';
import { type FileKind, kindOf } from '#/devices/pictures/fileKinds';
import { offerDownload } from '#/devices/pictures/offerDownload';
import type { GalleryImage } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import document from '#assets/img/file-document.png';
import sheet from '#assets/img/file-sheet.png';
import film from '#assets/img/film.png';

interface Props {
  images: readonly GalleryImage[];
  /** The style of one cell: its size and the gap around its picture. */
  imageStyle?: StyleProp<ViewStyle>;
  /** Without it pictures can't be removed. */
  onRemove?: (image: GalleryImage, place: number) => void;
  /** Returns an element above a picture, such as the progress of its upload. */
  cover?: (place: number) => ReactNode;
  /** Shown after the last picture, such as a button that adds one. */
  children?: ReactNode;
}

/** Pictures for files of other kinds. */
const standIns: Partial<Record<FileKind, ImageSourcePropType>> = { film, document, sheet };

const sourceOf = (image: GalleryImage) => standIns[kindOf(image)] ?? { uri: image.url };

/** Loaded separately, as the player is large and most galleries have no film. */
const Film = lazy(() => import('#/devices/pictures/Film'));

/** Shows the pictures, films and files of a document in rows. */
export function ImagesGallery({ images, imageStyle = styles.usual, onRemove, cover, children }: Props) {
  const [opened, setOpened] = useState<number>();

  return (
    <View style={styles.rows}>
      {images.map((image, place) => (
        <View key={image.id ?? image.url} style={imageStyle}>
          {kindOf(image) === 'film' ? (
            <Later part="film" instead={<View style={styles.waiting} />}>
              <Film url={image.url} />
            </Later>
          ) : (
            <Pressable
              role="button"
              aria-label={$t({ defaultMessage: '查看第{place}张' }, { place: place + 1 })}
              onPress={() =>
                kindOf(image) === 'picture' ? setOpened(place) : void offerDownload(image).catch(console.warn)
              }
              style={styles.cell}
            >
              <Image source={sourceOf(image)} resizeMode="contain" style={styles.picture} />
            </Pressable>
          )}
          {cover?.(place)}
          {onRemove && (
            <RemoveArea
              aria-label={$t({ defaultMessage: '移除第{place}张' }, { place: place + 1 })}
              onPress={() => onRemove(image, place)}
              style={styles.remove}
            >
              <Icon name="delete" size={scaleSize(40)} color={error_color} />
            </RemoveArea>
          )}
        </View>
      ))}
      {children}
      {opened !== undefined && (
        <ImageViewer
          images={images.map((image) => ({ url: image.url, source: sourceOf(image) }))}
          index={opened}
          onClose={() => setOpened(undefined)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -2 },
  usual: { width: 100, height: 100, padding: 2 },
  cell: { flex: 1, backgroundColor: '#fff' },
  picture: { width: '100%', height: '100%' },
  waiting: { flex: 1, backgroundColor: '#000' },
  remove: { position: 'absolute', top: 0, right: 0, padding: 5 },
});
