import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Pressable, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SUMMARY_WIDTH, Summary, type SummaryFigure } from '#/components/money/Summary';
import { CardView } from '#/components/page/CardView';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { useCentring } from '#/components/page/useCentring';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h3, primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';

interface Entry<T> {
  item: T;
  index: number;
}

interface Props<T> {
  data: readonly T[];
  renderItem: (entry: Entry<T>) => ReactNode;
  /** The cards show a skeleton and take no presses. */
  loading?: boolean;
  /** The width of the contents, so that the row doesn't move when they load. */
  skeletonWidth?: number;
  /** Without it the cards can't be pressed. */
  onPress?: (entry: Entry<T>) => void;
  /** The style of every card. */
  style?: StyleProp<ViewStyle>;
  /** The height of the cards. */
  size?: 'md' | 'sm';
  /** The index of the card whose details are shown. */
  active?: number;
}

/** A horizontal row of cards. The pressed card is scrolled to the middle. */
function Cards<T>({
  data,
  renderItem,
  loading = false,
  skeletonWidth = scaleSize(220),
  onPress,
  style,
  size,
  active,
}: Props<T>) {
  const { row, place, centre } = useCentring();
  const show = useEffectEvent((index: number) => centre(index));
  // A remembered card may lie beyond the edge.
  useEffect(() => {
    if (active !== undefined && active >= 0) show(active);
  }, [active]);
  return (
    <ScrollView {...row} style={styles.row} contentContainerStyle={styles.cards}>
      {data.map((item, index) => (
        <View key={index} onLayout={place(index)}>
          <CardView style={style}>
            <Pressable
              role={onPress && 'button'}
              aria-busy={loading}
              aria-pressed={active === undefined ? undefined : index === active}
              disabled={loading || !onPress}
              onPress={() => {
                onPress?.({ item, index });
                centre(index);
              }}
              style={({ pressed }) => [
                styles.card,
                size === 'sm' && styles.low,
                index === active && !loading && styles.active,
                pressed && styles.pressed,
              ]}
            >
              {loading ? <Skeleton width={skeletonWidth} /> : renderItem({ item, index })}
            </Pressable>
          </CardView>
        </View>
      ))}
    </ScrollView>
  );
}

const Skeleton = ({ width }: { width: number }) => (
  <SkeletonPlaceholder style={[styles.skeleton, { width }]}>
    <View style={[styles.bar, styles.half]} />
    <View style={styles.bar} />
    <View style={styles.bar} />
  </SkeletonPlaceholder>
);

type SummaryProps = Pick<Props<SummaryFigure>, 'data' | 'onPress' | 'loading' | 'active'> &
  Pick<SummaryFigure, 'isYoY' | 'comparedDays'>;

const SummaryCards = ({ isYoY, comparedDays, ...rest }: SummaryProps) => (
  <Cards
    {...rest}
    skeletonWidth={SUMMARY_WIDTH}
    renderItem={({ item }) => <Summary {...item} {...{ isYoY, comparedDays }} />}
  />
);

/** `CardTabs.Summary` draws a row of figure cards. */
export const CardTabs = Object.assign(Cards, { Summary: SummaryCards });

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  cards: { gap: whitespace, paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
  // The room of the line below the active card, so that its figures don't move.
  card: {
    height: scaleSize(260),
    justifyContent: 'space-between',
    padding: whitespace_lg,
    borderBottomWidth: scaleSize(6),
    borderBottomColor: 'transparent',
  },
  low: { height: scaleSize(160), padding: whitespace },
  active: { borderBottomColor: primary_color },
  pressed: { backgroundColor: '#eee' },
  skeleton: { flex: 1, justifyContent: 'space-between' },
  bar: { width: '100%', height: font_size_h3 },
  half: { width: '50%' },
});
