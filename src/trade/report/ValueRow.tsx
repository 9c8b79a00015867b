import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { amountText, type NamedValue } from '#/trade/report/figureText';

interface Props {
  name: string;
  /** `goal` tells how much of its goal a figure has reached. */
  figures: readonly (NamedValue & { goal?: string })[];
  onPress?: () => void;
}

/** A row with all its figures below each other. */
export const ValueRow = ({ name, figures, onPress }: Props) => (
  <ListItem onPress={onPress} arrow={!!onPress}>
    <View style={styles.row}>
      <Text size="h2" color="dark" fontWeight="bold">
        {name}
      </Text>
      {figures.map((figure) => (
        <View key={figure.name} style={styles.line}>
          <Text size="h3" color="grey" style={styles.name}>
            {figure.name}
          </Text>
          <Text size="h3" color="dark" fontWeight="bold">
            {amountText(figure.value, figure.unit, figure.precision)}
            <Text size="h4" color="warning">
              {figure.goal}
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
