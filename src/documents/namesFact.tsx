import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '#/components/text/Text';
import type { Fact } from '#/documents/DocumentRow';

/** Shows four lines, and all of them after a press. */
function Names({ children }: { children: string }) {
  const [isWhole, setWhole] = useState(false);
  return (
    <Text
      size="h3"
      color="primary"
      numberOfLines={isWhole ? undefined : 4}
      onPress={() => setWhole(!isWhole)}
      style={styles.names}
    >
      {children}
    </Text>
  );
}

/** The names of branches for an `InfoCard`. Those of hundreds would push the lines of the document away. */
export const namesFact = (label: string, names: string): Fact => [label, <Names key="names">{names}</Names>];

const styles = StyleSheet.create({ names: { flexShrink: 1, textAlign: 'right' } });
