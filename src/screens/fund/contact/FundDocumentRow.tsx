import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { CollapseItem } from '#/components/page/CollapseItem';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { DailyContactTotal, FundDocument } from '#/trade/fund/contact/contactService';
import {
  documentTitle,
  freezeTags,
  movedOn,
  paidByBalance,
  signedAmount,
  tellsSources,
} from '#/trade/fund/contact/fundDocument';

/** Shows the changes of a day. Opened, it also shows them by kind of document. */
export function ContactDayHeading({ day }: { day: DailyContactTotal }) {
  const moved = movedOn(day);
  const parts = [
    $t({ defaultMessage: '应收金额：{amount}' }, { amount: twoDecimals(day.receivable_amount) }),
    $t({ defaultMessage: '应付金额：{amount}' }, { amount: twoDecimals(day.payable_amount) }),
    $t({ defaultMessage: '收款金额：{amount}' }, { amount: twoDecimals(day.receipt_amount) }),
    $t({ defaultMessage: '付款金额：{amount}' }, { amount: twoDecimals(day.payment_amount) }),
  ];
  return (
    <CollapseItem
      title={$t({ defaultMessage: '日期：{day}' }, { day: day.date.slice(0, 10) })}
      extra={
        <Text size="h3" color="#333" style={styles.shrinks}>
          {$t({ defaultMessage: '出账{out} 入账{in}' }, { out: twoDecimals(moved.out), in: twoDecimals(moved.in) })}
        </Text>
      }
      styles={{ container: styles.ground, content: styles.low, extra: styles.shrinks }}
      wrapperStyle={[styles.ground, styles.parts]}
    >
      {parts.map((text) => (
        <Text key={text} size="h3" color="light" style={styles.part}>
          {text}
        </Text>
      ))}
    </CollapseItem>
  );
}

interface Props {
  document: FundDocument;
  businessTypes: readonly Option[];
  /** Shown at the right of the last line. */
  note: string;
  onPress: () => void;
}

/** Shows one document that has changed the current account. */
export const FundDocumentRow = memo(function FundDocumentRow({ document, businessTypes, note, onPress }: Props) {
  const amount = signedAmount(document);
  return (
    <ListItem onPress={onPress}>
      <View style={styles.line}>
        <View style={styles.title}>
          <Text size="h3" color="primary">
            {documentTitle(document, businessTypes)}
          </Text>
          {freezeTags(document).map(({ type, text }) => (
            <Tag key={text} type={type} space="left">
              {text}
            </Tag>
          ))}
        </View>
        <Text size="h3" color={amount.color} fontWeight="bold" style={styles.end}>
          {amount.text}
        </Text>
      </View>
      {tellsSources(document) && (
        <View style={styles.sources}>
          <View style={styles.line}>
            <Text size="h4" color="grey">
              {$t({ defaultMessage: '冻结金额: {amount}' }, { amount: document.frozen_amount ?? 0 })}
            </Text>
            <Text size="h4" color="grey" style={styles.end}>
              {$t({ defaultMessage: '第三方账户支付: {amount}' }, { amount: document.order_amount ?? 0 })}
            </Text>
          </View>
          <Text size="h4" color="grey" style={styles.right}>
            {$t({ defaultMessage: '记账户可用余额抵扣: {amount}' }, { amount: twoDecimals(paidByBalance(document)) })}
          </Text>
        </View>
      )}
      <View style={styles.line}>
        <Text size="h4" color="light">
          {document.audit_at}
        </Text>
        <Text size="h4" color="grey" style={styles.end}>
          {note}
        </Text>
      </View>
    </ListItem>
  );
});

const styles = StyleSheet.create({
  shrinks: { flexShrink: 1 },
  ground: { backgroundColor: '#f1f1f1' },
  low: { minHeight: scaleSize(76) },
  parts: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: whitespace_sm },
  part: { width: '50%', paddingVertical: whitespace_xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: whitespace },
  title: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: whitespace_xs },
  sources: { marginVertical: whitespace_xs, padding: whitespace_xs, backgroundColor: background_color },
  // Also on a line of its own.
  end: { marginLeft: 'auto' },
  right: { textAlign: 'right' },
});
