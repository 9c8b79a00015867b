import { Image, Platform, StyleSheet, View } from 'react-native';
import { bottom_border_color } from '#/components/theme/themeTokens';
import dash from '#assets/img/dash.png';

/** A dashed line. Phones repeat a picture, because they draw single dashed borders badly. */
export function DashedBorder() {
  return Platform.OS === 'web' ? (
    <View style={styles.border} />
  ) : (
    <Image source={dash} resizeMode="repeat" style={styles.picture} />
  );
}

const styles = StyleSheet.create({
  border: { height: 1, borderTopWidth: 1, borderStyle: 'dashed', borderColor: bottom_border_color },
  picture: { width: '100%', height: 1 },
});
