import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { amountText, type FigureColumn, type NamedValue } from '#/trade/report/figureText';
import { isEmpty } from '#/trade/report/reportService';

interface Props {
  name: string;
  /** `goal` is the reached part of the figure's goal. */
  figures: readonly (NamedValue & Pick<FigureColumn, 'format'> & { goal?: string })[];
  onPress?: () => void;
}

/** A row with its figures below each other. */
export const ValueRow = ({ name, figures, onPress }: Props) => (
  <ListItem onPress={onPress} arrow={!!onPress}>
    <View style={styles.row}>
      <Text size="h2" color="dark" fontWeight="bold">
        {name}
      </Text>
      {figures.map(({ name: figure, value, unit, precision, format, goal }) => (
        <View key={figure} style={styles.line}>
          <Text size="h3" color="grey" style={styles.name}>
            {figure}
          </Text>
          <Text size="h3" color="dark" fontWeight="bold">
            {format && !isEmpty(value) ? format(value) : amountText(value, unit, precision)}
            <Text size="h4" color="warning">
              {goal}
            </Text>
          </Text>
        </View>
      ))}
    </View>
  </ListItem>
);

const styles = StyleSheet.create({
  row: { gap: whitespace_xs },
  line: { flexDirection: 'row', gap: whitespace },
  name: { flex: 1 },
});
