import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BarSkeleton } from '#/components/chart/BarSkeleton';
import { CardView } from '#/components/page/CardView';
import { asText } from '#/components/text/asText';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';

export interface ChartCardProps {
  title?: ReactNode;
  loading?: boolean;
  /** Leaves out the card, for charts inside another one. */
  noShadow?: boolean;
}

const HEIGHTS = [200, 100, 100, 200, 200, 100].map(scaleSize);

/** A chart under its title. */
export function ChartCard({ title, loading, noShadow, children }: ChartCardProps & { children: ReactNode }) {
  const Frame = noShadow ? View : CardView;
  return (
    <Frame style={styles.card}>
      {loading ? (
        <BarSkeleton heights={HEIGHTS} />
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
});
