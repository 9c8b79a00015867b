import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { type AbcRow, permittedMeasures } from '#/screens/report/abc-report/abc';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';

interface Props {
  report: string;
  row: AbcRow;
  /** Shown below the name, such as the class. */
  note?: string;
}

/** Shows a product with the figures of its classes, as far as the user may see them. */
export const AbcGoodsRow = ({ report, row, note }: Props) => (
  <ListItem>
    <View style={styles.row}>
      <View style={styles.name}>
        <Text size="h3" color="dark" numberOfLines={1}>
          {row.name}
        </Text>
        {note && (
          <Text size="h4" color="grey">
            {note}
          </Text>
        )}
      </View>
      <View style={styles.figures}>
        {permittedMeasures(report).map(({ title }, i) => (
          <Text key={title} size="h4" color="grey">
            {`${title} ${formatNumberWithCommas(row.values[i]!)}`}
          </Text>
        ))}
      </View>
    </View>
  </ListItem>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  name: { flexShrink: 1 },
  figures: { alignItems: 'flex-end' },
});
