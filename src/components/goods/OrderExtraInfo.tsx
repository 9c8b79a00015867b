import type { ReactNode } from 'react';
import { ImageBackground, StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import orderBg from '#assets/img/order-bg.png';

/** The head of a pending document, with white texts on it. */
export const OrderExtraInfo = ({ children }: { children: ReactNode }) => (
  <ImageBackground source={orderBg} resizeMode="stretch" style={styles.panel} imageStyle={styles.picture}>
    {children}
  </ImageBackground>
);

const styles = StyleSheet.create({
  // Without this, browsers draw the picture in its own size.
  picture: { width: '100%', height: '100%' },
  panel: {
    justifyContent: 'center',
    marginHorizontal: whitespace_lg,
    marginBottom: whitespace_xs,
    padding: scaleSize(30),
    paddingBottom: scaleSize(40),
  },
});
