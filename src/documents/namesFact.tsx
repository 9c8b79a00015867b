import { StyleSheet } from 'react-native';
import { Text } from '#/components/text/Text';
import type { Fact } from '#/documents/DocumentRow';

/** The names of branches for an `InfoCard`. Those of hundreds would push the lines of the document away. */
export const namesFact = (label: string, names: string): Fact => [
  label,
  <Text key="names" size="h3" color="primary" numberOfLines={4} style={styles.names}>
    {names}
  </Text>,
];

const styles = StyleSheet.create({ names: { flexShrink: 1, textAlign: 'right' } });
