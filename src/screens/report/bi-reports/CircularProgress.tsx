import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { FitText } from '#/components/text/FitText';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color, primary_color, whitespace_xs } from '#/components/theme/themeTokens';
import { amountText, type NamedValue } from '#/trade/report/figureText';

const SIZE = scaleSize(190);
const RADIUS = 40;
const LENGTH = 2 * Math.PI * RADIUS;

/** Shows a percentage as a part of a ring; a loss is red. */
export function CircularProgress({ name, value }: NamedValue) {
  const percent = Number(value) || 0;
  const part = Math.min(Math.abs(percent), 100) / 100;
  const ring = { cx: 50, cy: 50, r: RADIUS, fill: 'none', strokeWidth: 12 };
  return (
    <View style={styles.place}>
      <Svg width={SIZE} height={SIZE} viewBox="0 0 100 100">
        <Circle {...ring} stroke="#eee" />
        <Circle
          {...ring}
          stroke={percent < 0 ? error_color : primary_color}
          strokeDasharray={[part * LENGTH, LENGTH]}
          transform="rotate(-90 50 50)"
        />
      </Svg>
      <View style={styles.label}>
        <FitText size="sm" color="grey">
          {name}
        </FitText>
        <FitText size="h3" color="dark" fontWeight="bold">
          {amountText(value, 'percent')}
        </FitText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  /** The width inside the ring at the height of the upper line. */
  label: { position: 'absolute', width: scaleSize(104), alignItems: 'center', gap: whitespace_xs / 2 },
});
