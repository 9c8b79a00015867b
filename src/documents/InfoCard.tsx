import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { asText } from '#/components/text/asText';
import { Explained } from '#/components/text/Explained';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';

interface Props {
  title?: ReactNode;
  /** False and undefined entries are left out. A press on a label shows its help, where it has one. */
  facts: readonly (Fact | readonly [...Fact, help: string] | false | undefined)[];
  /** Texts that need the whole width, such as remarks. */
  footer?: ReactNode;
  /** The card is a row of a list, which adds the space between its rows. */
  isRow?: boolean;
}

/** A card of labelled values of a document or a line: labels on the left, values on the right, "--" for none. */
export const InfoCard = ({ title, facts, footer, isRow }: Props) => (
  <Card header={title} footer={footer} style={!isRow && styles.card}>
    {facts.map(
      (fact) =>
        fact && (
          <View key={fact[0]} style={styles.row}>
            {fact[2] ? (
              <Explained title={fact[0]} help={fact[2]} style={styles.label} />
            ) : (
              <Text size="h3" color="dark" style={styles.label}>
                {fact[0]}
              </Text>
            )}
            <View style={styles.value}>
              {asText(orNone(fact[1]), { size: 'h3', color: 'primary', style: styles.text })}
            </View>
          </View>
        ),
    )}
  </Card>
);

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, paddingVertical: whitespace_xs },
  // A name of goods may be long, and its value needs room too.
  label: { flexShrink: 0, maxWidth: '60%' },
  value: { flexShrink: 1 },
  text: { textAlign: 'right' },
});
