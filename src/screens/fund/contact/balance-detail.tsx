import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type DateQueryValue, Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { StoreName } from '#/components/text/StoreName';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { AccountFigures } from '#/screens/fund/contact/AccountFigures';
import { FundDocuments } from '#/screens/fund/contact/FundDocuments';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { difference } from '#/services/numbers/round';
import { fundRight, useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ContactSummary, SourceGroup } from '#/trade/fund/contact/contactService';
import type { KnownUnit } from '#/trade/fund/contact/holder';
import { STATEMENT_RIGHT } from '#/trade/fund/contact/statement';

export interface Params {
  group: SourceGroup;
  unit: KnownUnit;
  business_type: string;
  /** The name of the user's settlement group. */
  groupName: string;
  /** 2: balances are kept for each settlement unit. */
  calculationType: 1 | 2;
  orderType: { title: string; value: string }[];
  defaultDate: DateQueryValue;
}

/** Shows the balance at both ends of the period. */
function Balances({ range, summary }: { range: DateQueryValue; summary: ContactSummary }) {
  const rows = [
    [
      $t({ defaultMessage: '期初日期 {day}' }, { day: range.start }),
      $t({ defaultMessage: '期末日期 {day}' }, { day: range.end }),
    ],
    [
      $t({ defaultMessage: '期初记账户余额 {amount}' }, { amount: twoDecimals(summary.start_amount) }),
      $t({ defaultMessage: '期末记账户余额 {amount}' }, { amount: twoDecimals(summary.end_amount) }),
    ],
  ];
  return (
    <View style={styles.balances}>
      {rows.map((texts) => (
        <View key={texts[0]} style={styles.line}>
          {texts.map((text) => (
            <Text key={text} size="h4" color="#333">
              {text}
            </Text>
          ))}
        </View>
      ))}
    </View>
  );
}

/** Returns the receivable, payable and open totals of the period. */
const totalsOf = ({
  payable_amount_sum: payable,
  payment_amount_sum: payment,
  receivable_amount_sum: receivable,
  receipt_amount_sum: receipt,
}: ContactSummary) => [
  [
    { label: $t({ defaultMessage: '应付总额' }), amount: payable },
    { label: $t({ defaultMessage: '付款总额' }), amount: payment },
    { label: $t({ defaultMessage: '未付款' }), amount: difference(payable, payment) },
  ],
  [
    { label: $t({ defaultMessage: '应收总额' }), amount: receivable },
    { label: $t({ defaultMessage: '收款总额' }), amount: receipt },
    { label: $t({ defaultMessage: '未收款' }), amount: difference(receivable, receipt) },
  ],
];

/** Shows how the balance of a business type has changed in a period, by document. */
function BalanceDetail({ navigation, route }: ScreenProps<Params>) {
  const { group, unit, business_type: businessType, groupName, calculationType, orderType, defaultDate } = route.params;
  const [range, setRange] = useState(defaultDate);
  const mayDownload = useMay(fundRight(STATEMENT_RIGHT));
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '账单下载' }),
      disabled: !mayDownload,
      onPress: () => navigation.navigate('fund/contact/download-bill', { date: range }),
    },
  ]);
  return (
    <FundDocuments
      navigation={navigation}
      question={{ group, unit, businessType, range }}
      businessTypes={orderType.map(({ title: label, value }) => ({ label, value }))}
      noteOf={({ collected_amount, amount }) =>
        $t(
          { defaultMessage: '核销{settled} 未核销{open}' },
          { settled: twoDecimals(collected_amount), open: twoDecimals(amount) },
        )
      }
      bar={(summary) => (
        <>
          <Queries
            value={range}
            onChange={setRange}
            other={
              <StoreName label={$t({ defaultMessage: '往来单位' })}>
                {calculationType === 2 ? unit.name : groupName}
              </StoreName>
            }
          />
          <Balances range={range} summary={summary} />
          <View style={styles.totals}>
            {totalsOf(summary).map((figures) => (
              <AccountFigures key={figures[0]!.label} figures={figures} />
            ))}
          </View>
        </>
      )}
    />
  );
}

const styles = StyleSheet.create({
  balances: {
    gap: whitespace_xs,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fff',
  },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: whitespace },
  totals: { marginTop: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/balance-detail',
  component: BalanceDetail,
  options: { title: $t({ defaultMessage: '记账户余额明细' }) },
});
