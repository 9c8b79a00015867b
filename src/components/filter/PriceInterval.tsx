import { StyleSheet, View } from 'react-native';
import { NumberInput } from '#/components/input/NumberInput';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  font_color_dark,
  font_size_h4,
  grey_color,
  whitespace,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** The lowest and the highest price. An empty field means no limit. */
export type PriceRange = readonly [lowest?: number, highest?: number];

/** Sorts the bounds, as users may type the highest price first. */
export const sortedRange = ([lowest, highest]: PriceRange): PriceRange =>
  lowest !== undefined && highest !== undefined && highest < lowest ? [highest, lowest] : [lowest, highest];

interface Props {
  value: PriceRange;
  onChange: (value: PriceRange) => void;
}

/** Two prices, for filters. */
export const PriceInterval = ({ value: [lowest, highest], onChange }: Props) => (
  <View style={styles.row}>
    <NumberInput
      nullable
      enableNegative={false}
      placeholder={$t({ defaultMessage: '最低价' })}
      placeholderTextColor={grey_color}
      value={lowest}
      onChangeText={(price) => onChange([price ?? undefined, highest])}
      style={styles.field}
    />
    <View style={styles.line} />
    <NumberInput
      nullable
      enableNegative={false}
      placeholder={$t({ defaultMessage: '最高价' })}
      placeholderTextColor={grey_color}
      value={highest}
      onChangeText={(price) => onChange([lowest, price ?? undefined])}
      style={styles.field}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  line: { width: scaleSize(20), height: 1, backgroundColor: grey_color },
  field: {
    flex: 1,
    minWidth: 0,
    height: scaleSize(64),
    paddingHorizontal: whitespace,
    paddingVertical: 0,
    borderRadius: scaleSize(32),
    textAlign: 'center',
    fontSize: font_size_h4,
    color: font_color_dark,
    backgroundColor: background_color,
    outlineWidth: 0,
  },
});
