import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  name: string;
  /** A text to the right of the name. */
  aside?: string;
  /** Labels on the left and their values on the right. */
  rows: readonly (readonly [label: string, value: string])[];
  /** Absent where there are no details to open. */
  onPress?: () => void;
}

/** The baskets of one kind. */
export const BasketLine = ({ name, aside, rows, onPress }: Props) => (
  <Card onPress={onPress}>
    <View style={styles.row}>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
        {name}
      </Text>
      {!!aside && (
        <Text size="h4" color="grey">
          {aside}
        </Text>
      )}
    </View>
    {rows.map(([label, value]) => (
      <View key={label} style={styles.row}>
        <Text size="h4" color="grey">
          {label}
        </Text>
        <Text size="h4" color="dark">
          {value}
        </Text>
      </View>
    ))}
  </Card>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, paddingVertical: whitespace_xs },
  name: { flex: 1 },
});
