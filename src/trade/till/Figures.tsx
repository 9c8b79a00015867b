import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  /** Labels and texts of the figures. */
  of: readonly (readonly [label: string, value: string] | false)[];
}

/** Shows figures side by side, each above its label. */
export const Figures = ({ of }: Props) => (
  <View style={styles.row}>
    {of.map(
      (figure) =>
        figure && (
          <View key={figure[0]} style={styles.figure}>
            <Text size="h3" color="dark" fontWeight="bold">
              {figure[1]}
            </Text>
            <Text size="sm" color="grey" numberOfLines={1}>
              {figure[0]}
            </Text>
          </View>
        ),
    )}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: whitespace_xs },
  figure: { flex: 1, gap: whitespace_xs },
});
