import { StyleSheet, View } from 'react-native';
import type { ChartKind } from '#/components/chart/chartOption';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_color_light, primary_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

const glyphs: Record<ChartKind, GlyphName> = { bar: 'statistic', line: 'line', pie: 'pie' };

const words = (): Record<ChartKind, string> => ({
  bar: $t({ defaultMessage: '周期对比图' }),
  line: $t({ defaultMessage: '累加图' }),
  pie: $t({ defaultMessage: '占比图' }),
});

export type ChartTitles = Partial<Record<ChartKind, string>>;

interface Props {
  title?: string;
  /** Names of the kinds, in place of the usual ones. */
  titles?: ChartTitles;
  kinds: readonly ChartKind[];
  /** The index of the chart that is shown. */
  active: number;
  onChange: (place: number) => void;
}

/** The title of a chart that can be drawn in several ways, with a switch for them. */
export function ChartTitle({ title = '', titles, kinds, active, onChange }: Props) {
  const named = { ...words(), ...titles };
  return (
    <View style={styles.row}>
      <Text size="h1" color="dark" fontWeight="bold" numberOfLines={2} style={styles.title}>
        {title}
        {named[kinds[active]!]}
      </Text>
      {kinds.map((kind, place) => (
        <Icon
          key={place}
          name={glyphs[kind]}
          size={scaleSize(32)}
          color={place === active ? primary_color : font_color_light}
          aria-label={named[kind]}
          onPress={() => onChange(place)}
          style={styles.icon}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  // The padding belongs to the press area.
  icon: { padding: scaleSize(20), marginVertical: -scaleSize(20), marginRight: -scaleSize(10) },
});
