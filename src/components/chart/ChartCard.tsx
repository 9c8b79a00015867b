import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { asText } from '#/components/text/asText';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';

export interface ChartCardProps {
  title?: ReactNode;
  loading?: boolean;
  /** Leaves out the card, for charts inside another one. */
  noShadow?: boolean;
}

/** The heights of the bars that stand for a loading chart. */
const BARS = [200, 100, 100, 200, 200, 100].map(scaleSize);

/** A chart under its title. */
export function ChartCard({ title, loading, noShadow, children }: ChartCardProps & { children: ReactNode }) {
  const Frame = noShadow ? View : CardView;
  return (
    <Frame style={styles.card}>
      {loading ? (
        <SkeletonPlaceholder style={styles.bars}>
          {BARS.map((height, i) => (
            <View key={i} style={[styles.bar, { height }]} />
          ))}
        </SkeletonPlaceholder>
      ) : (
        <>
          {asText(title, { size: 'h1', color: 'dark', fontWeight: 'bold' })}
          {children}
        </>
      )}
    </Frame>
  );
}

const styles = StyleSheet.create({
  card: { height: scaleSize(562), paddingVertical: scaleSize(40), paddingHorizontal: whitespace_lg },
  bars: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-around' },
  bar: { width: '8%' },
});
