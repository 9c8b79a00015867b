import { type DimensionValue, StyleSheet, View } from 'react-native';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';

/** The placeholder of a chart that is being loaded. */
export const BarSkeleton = ({ heights }: { heights: readonly DimensionValue[] }) => (
  <SkeletonPlaceholder style={styles.place}>
    {heights.map((height, i) => (
      <View key={i} style={[styles.bar, { height }]} />
    ))}
  </SkeletonPlaceholder>
);

const styles = StyleSheet.create({
  place: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-around' },
  bar: { width: '8%' },
});
