import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { FitText } from '#/components/text/FitText';
import { Place } from '#/components/text/Place';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';

/** A column that a ranked list can be sorted by. */
export interface SortKey {
  key: string;
  name: string;
  formatter?: (value: unknown) => string | number;
  /** Decimals; 2 unless given. */
  precision?: number;
}

/** A row of a report. The share of a column has its name with `Ratio`, such as `moneyRatio` for `money`. */
type ReportRow = Readonly<Record<string, unknown>>;

interface Props {
  item: ReportRow;
  /** The rank of the row, from 0. */
  index?: number;
  sort: readonly SortKey[];
  name: string;
  /** The index of the sort key that the list is ranked by. */
  active: number;
  onPress?: () => void;
  arrow?: boolean;
  /** Shows the rank. */
  sortable?: boolean;
  /** Shows the row's share instead of the name of the key. */
  useRatio?: boolean;
  /** Leaves out the list item around the row. */
  noWrapper?: boolean;
  numberOfLines?: number;
  showZeroValue?: boolean;
}

const shown = (item: ReportRow, { key, formatter, precision }: SortKey): string => {
  const value = formatter ? formatter(item[key]) : formatNumberWithCommas(item[key], precision);
  return String(value ?? '');
};

/** A row of a ranked list: its rank, its name, the figure that it is ranked by, and the other figures. */
export function SortedItem({
  item,
  index = 1,
  sort,
  name,
  active,
  onPress,
  arrow = false,
  sortable = true,
  useRatio = false,
  noWrapper = false,
  numberOfLines = 1,
  showZeroValue = false,
}: Props) {
  const first = sort[active];
  const others = [...sort.slice(active + 1), ...sort.slice(0, active)];
  const content = (
    <View style={styles.row}>
      {sortable && (
        <View style={styles.place}>
          <Place rank={index + 1} />
        </View>
      )}
      <View style={styles.main}>
        <Text size="h3" color="grey" numberOfLines={numberOfLines}>
          {name}
        </Text>
        {first && (
          <View style={styles.figure}>
            <FitText size={scaleFont(36)} color="dark">
              {shown(item, first)}
            </FitText>
            <View style={styles.label}>
              <FitText size="sm" color="#fff">
                {String((useRatio && item[`${first.key}Ratio`]) || first.name)}
              </FitText>
            </View>
          </View>
        )}
      </View>
      <View style={styles.others}>
        {others.map((key) => (
          <View key={key.key} style={styles.other}>
            <FitText color="light" style={styles.otherName}>
              {key.name}
            </FitText>
            <Text size="h3" color="dark" style={styles.otherFigure}>
              {shown(item, key) || (showZeroValue ? '0' : '')}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
  if (noWrapper) return content;
  return (
    <ListItem onPress={onPress} arrow={arrow}>
      {content}
    </ListItem>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  place: { marginRight: whitespace },
  main: { flex: 1, gap: whitespace_xs },
  figure: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: whitespace_sm },
  label: {
    maxWidth: scaleSize(210),
    height: scaleSize(34),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(8),
    borderRadius: scaleSize(4),
    backgroundColor: primary_color,
  },
  others: {
    alignSelf: 'stretch',
    maxWidth: '65%',
    alignItems: 'flex-end',
    justifyContent: 'space-around',
    marginLeft: whitespace,
  },
  other: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  otherName: { flexShrink: 1 },
  otherFigure: { flexShrink: 0 },
});
