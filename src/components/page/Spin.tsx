import { type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet } from 'react-native';
import { Fade } from '#/components/page/Fade';
import { Pulse } from '#/components/page/Pulse';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import loadingPicture from '#assets/img/loading.png';

const FADE = 700;

interface SpinProps {
  /** Covers the children unless it is false. */
  loading?: boolean;
  /** Shows a spinner in place of the picture. */
  toast?: boolean;
  children?: ReactNode;
}

/** Covers its children while they are loading. Data of `useLoad` is drawn by `Loaded` instead. */
export function Spin({ loading = true, toast, children }: SpinProps) {
  const [covered, setCovered] = useState(loading);
  if (loading && !covered) setCovered(true);

  useEffect(() => {
    if (loading) return;
    const timer = setTimeout(() => setCovered(false), FADE);
    return () => clearTimeout(timer);
  }, [loading]);

  return (
    <>
      {children}
      {covered && (
        <Fade opacity={loading ? 1 : 0} duration={loading ? 0 : FADE} style={[styles.cover, !loading && styles.fading]}>
          {toast ? (
            <ActivityIndicator size="large" color={grey_color} />
          ) : (
            <Pulse minOpacity={0.5} maxOpacity={1}>
              <Image source={loadingPicture} style={styles.loadingPicture} />
            </Pulse>
          )}
          <Text role="status" size="normal" color="grey" style={styles.loadingText}>
            {$t({ defaultMessage: '正在努力加载中...' })}
          </Text>
        </Fade>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    inset: 0,
    zIndex: 1,
    justifyContent: 'center',
    alignItems: 'center',
    backgroundColor: '#fff',
  },
  fading: { pointerEvents: 'none' },
  loadingPicture: { width: scaleSize(112), height: scaleSize(260) },
  loadingText: { marginTop: scaleSize(38) },
});
