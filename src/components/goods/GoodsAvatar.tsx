import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { border_radius } from '#/components/theme/themeTokens';
import { mainPicture } from '#/services/goods/mainPicture';
import type { GoodsImage } from '#/services/goods/records';
import { useSession } from '#/services/session/session';
import defaultGoods from '#assets/img/default-goods.png';

/** Makes the picture store reduce the picture to 200 pixels. */
const REDUCE = 'x-oss-process=image/resize,m_lfit,w_200,h_200';
const reduced = (address: string): string =>
  // Pictures on the device are not reduced.
  address.startsWith('http') ? `${address}${address.includes('?') ? '&' : '?'}${REDUCE}` : address;

interface Props {
  images?: readonly GoodsImage[] | null;
  /** Used instead of `images`. */
  url?: string;
  size?: keyof typeof sizes;
  /** Loads a small version, as lists do. */
  compress?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function GoodsAvatar({ images, url, size = 'md', compress, style }: Props) {
  const usualPicture = useSession(({ setting }) => setting.defaultImageUrl);
  const own = url || mainPicture(images);
  const address = own && compress ? reduced(own) : own || usualPicture;
  return (
    <View style={[styles.frame, sizes[size], style]}>
      <Image source={address ? { uri: address } : defaultGoods} resizeMode="contain" style={styles.picture} />
    </View>
  );
}

const square = (side: number) => ({ width: scaleSize(side), height: scaleSize(side) });
const sizes = StyleSheet.create({ md: square(100), lg: square(140), xlg: square(180) });

const styles = StyleSheet.create({
  frame: { borderRadius: border_radius, borderWidth: 1, borderColor: '#eee', overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
});
