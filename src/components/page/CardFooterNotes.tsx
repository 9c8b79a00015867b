import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { asText } from '#/components/text/asText';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  /** Default: "备注". */
  label?: string;
  value?: ReactNode;
}

/** A labelled line at the foot of a card. */
export function CardFooterNotes({ label = $t({ defaultMessage: '备注' }), value }: Props) {
  return (
    <View style={styles.row}>
      <Text size="sm" color="error">
        {$t({ defaultMessage: '{label}：' }, { label })}
      </Text>
      {asText(value, { size: 'sm', color: 'grey', style: styles.value })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  value: { flex: 1 },
});
