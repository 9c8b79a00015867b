import { memo } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ComparedCard } from '#/components/money/ComparedCard';
import { CardView } from '#/components/page/CardView';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, whitespace } from '#/components/theme/themeTokens';
import type { ComparedFigure } from '#/services/numbers/change';

interface Props extends ComparedFigure {
  /** Shows a skeleton while loading. */
  loading?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** One of the figures at the top of a dashboard. @public */
export const CardBox = memo(function CardBox({ loading = false, onPress, style, ...figure }: Props) {
  const isPressable = !!onPress && !loading;
  return (
    <CardView style={[styles.box, style]}>
      <Pressable
        role={isPressable ? 'button' : undefined}
        disabled={!isPressable}
        onPress={onPress}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        {loading ? (
          <SkeletonPlaceholder>
            <View style={[styles.bar, styles.half]} />
            <View style={styles.bar} />
            <View style={styles.bar} />
          </SkeletonPlaceholder>
        ) : (
          <ComparedCard {...figure} />
        )}
      </Pressable>
    </CardView>
  );
});

const styles = StyleSheet.create({
  box: { width: scaleSize(280) },
  content: { minHeight: scaleSize(200), justifyContent: 'center', padding: whitespace },
  pressed: { backgroundColor: background_color },
  bar: { height: scaleSize(34), marginVertical: scaleSize(9), borderRadius: scaleSize(4) },
  half: { width: '50%' },
});
