import { Image, StyleSheet } from 'react-native';
import { Carousel } from '#/components/page/Carousel';
import { scaleSize } from '#/components/theme/sizeScale';

interface Props {
  /** The pictures of a product. Replaces `urls`, even when empty. */
  images?: readonly { posImageUrl: string }[] | null;
  urls?: readonly string[] | null;
}

/** The pictures of a product across the screen. */
export function Gallery({ images, urls }: Props) {
  const addresses = images?.map(({ posImageUrl }) => posImageUrl) ?? urls ?? [];
  if (addresses.length === 0) return null;
  return (
    <Carousel style={styles.gallery}>
      {addresses.map((uri, index) => (
        <Image key={index} source={{ uri }} resizeMode="contain" style={styles.picture} />
      ))}
    </Carousel>
  );
}

const styles = StyleSheet.create({
  gallery: { width: '100%', height: scaleSize(500), backgroundColor: '#fff' },
  picture: { width: '100%', height: scaleSize(500) },
});
