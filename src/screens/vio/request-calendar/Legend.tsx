import { StyleSheet, View } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { LOOKS } from '#/screens/vio/request-calendar/calendarDays';
import { $t } from '#/services/text/intl';

const samples = () => [
  { ...LOOKS.open, meaning: $t({ defaultMessage: '灰底灰字：未提交' }), text: $t({ defaultMessage: '灰底灰字' }) },
  {
    ...LOOKS.urgent,
    meaning: $t({ defaultMessage: '灰底红字：未提交（下单截止 < 1小时)' }),
    text: $t({ defaultMessage: '灰底红字' }),
  },
  { ...LOOKS.submitted, meaning: $t({ defaultMessage: '黄底黄字：已提交' }), text: $t({ defaultMessage: '黄底黄字' }) },
  {
    ...LOOKS.received,
    meaning: $t({ defaultMessage: '绿底绿字：已收货、部分收货' }),
    text: $t({ defaultMessage: '绿底绿字' }),
  },
];

const Legend = () => (
  <View style={styles.legend}>
    {samples().map(({ meaning, text, background, color }) => (
      <View key={text} style={styles.row}>
        <Text color="dark" style={styles.meaning}>
          {meaning}
        </Text>
        <View style={[styles.sample, { backgroundColor: background }]}>
          <Text color={color}>{text}</Text>
        </View>
      </View>
    ))}
  </View>
);

/** Explains the colours of the calendar. */
export const showLegend = () =>
  Modal.alert($t({ defaultMessage: '图例' }), <Legend />, [{ text: $t({ defaultMessage: '确认' }) }]);

const styles = StyleSheet.create({
  legend: { alignSelf: 'stretch', gap: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  meaning: { flex: 1 },
  sample: { padding: whitespace_sm, borderRadius: 4 },
});
