import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type DateQueryValue, Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { type FundColumn, FundTable } from '#/components/money/FundTable';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { useWaitToast } from '#/components/picker/useOffer';
import { StoreName } from '#/components/text/StoreName';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { AccountFigures } from '#/screens/fund/contact/AccountFigures';
import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { NO_SUMMARY, readSummary } from '#/trade/fund/contact/accountQuery';
import type { ContactSummary, DailyContactTotal } from '#/trade/fund/contact/contactService';
import { EVERY_GROUP, EVERY_UNIT, type KnownUnit } from '#/trade/fund/contact/holder';
import { behindAmount, sideOf } from '#/trade/fund/contact/sides';
import { SelectUnit } from '#/trade/fund/UnitBar';
import { findDefaultGroup } from '#/trade/payment/ownUnits';

export interface Params {
  /** 2: balances are kept for each settlement unit. */
  calculationType: number;
  /** The name of the user's settlement group. */
  groupName?: string;
  business_type?: string;
  searchUnit?: Partial<FundSettlementUnit>;
  defaultDate: DateQueryValue;
  /** The group at head office. */
  defaultGroup?: { id?: number | string };
}

type Day = keyof DailyContactTotal;
const columns = (): FundColumn<Day>[] => [
  { title: $t({ defaultMessage: '日期' }), dataIndex: 'date' },
  { title: $t({ defaultMessage: '期初余额' }), dataIndex: 'start_amount' },
  { title: $t({ defaultMessage: '期末余额' }), dataIndex: 'end_amount' },
  { title: $t({ defaultMessage: '应收金额' }), dataIndex: 'receivable_amount', color: 'primary' },
  { title: $t({ defaultMessage: '应付金额' }), dataIndex: 'payable_amount', color: 'primary' },
  { title: $t({ defaultMessage: '收款金额' }), dataIndex: 'receipt_amount', color: 'primary' },
  { title: $t({ defaultMessage: '付款金额' }), dataIndex: 'payment_amount', color: 'primary' },
];

/** Shows the balance at both ends of the period, and the calculation between them. */
function Balances({ range, summary }: { range: DateQueryValue; summary: ContactSummary }) {
  const line = (text: string) => (
    <Text size="h3" color="dark">
      {text}
    </Text>
  );
  return (
    <View style={styles.block}>
      {line($t({ defaultMessage: '期末日期：{day}' }, { day: range.end }))}
      {line($t({ defaultMessage: '期末记账户余额：{amount}' }, { amount: summary.end_amount ?? 0 }))}
      <Text size="md" color="grey" style={styles.rule}>
        {$t({ defaultMessage: '期末记账户余额=期初余额+付款总额-应付金额+应收金额-收款金额' })}
      </Text>
      {line($t({ defaultMessage: '期初日期：{day}' }, { day: range.start }))}
      {line($t({ defaultMessage: '期初记账户余额：{amount}' }, { amount: summary.start_amount ?? 0 }))}
    </View>
  );
}

/** Returns the named group, or that of the user's branch. Undefined if the branch has none. */
const groupOf = async (id: number | string = '') =>
  id || !getSession().user.branchNum ? { ...EVERY_GROUP, id } : findDefaultGroup();

/** Shows the changes of a balance by day. */
function CalculationDetail({ navigation, route }: ScreenProps<Params>) {
  const { calculationType, groupName = '', business_type: businessType = '', searchUnit, defaultGroup } = route.params;
  const [range, setRange] = useState(route.params.defaultDate);
  const [unit, setUnit] = useState<KnownUnit>({ ...EVERY_UNIT, ...searchUnit });
  const group = useLoad(() => groupOf(defaultGroup?.id), [defaultGroup?.id], { onError: tellFailure });
  const figures = useLoad(
    async () => group.data && readSummary({ group: group.data, unit, businessType, range }),
    [group.data, unit, businessType, range],
    { onError: tellFailure },
  );
  useWaitToast(group.isLoading || figures.isLoading, $t({ defaultMessage: '加载中' }));
  const summary = figures.data ?? NO_SUMMARY;
  const days = summary.total_amount_response_list;

  /** Reads a missing group again, as without it every figure would stay 0. */
  const lookAgain = () => void (group.error !== undefined && group.reload());
  const changeRange = (next: DateQueryValue) => {
    setRange(next);
    lookAgain();
  };
  const changeUnit = (next: KnownUnit) => {
    setUnit(next);
    lookAgain();
  };

  const openDocuments = (column: string, row: number) => {
    const title = sideOf(behindAmount(column) ?? '')?.list;
    const day = days[row]?.date.slice(0, 10);
    if (!title || !day) return;
    navigation.navigate('fund/contact/order-list', {
      businessType,
      defaultDate: { start: day, end: day, type: '日' },
      groupId: group.data?.id ?? '',
      unitId: unit.id,
      title,
    });
  };

  return (
    <Page>
      <Queries
        value={range}
        onChange={changeRange}
        other={
          calculationType === 2 ? (
            <SelectUnit unit={{ group_id: '', ...unit }} onChange={changeUnit} />
          ) : (
            <StoreName label={$t({ defaultMessage: '往来单位' })}>{groupName}</StoreName>
          )
        }
      />
      <ScrollView>
        <Balances range={range} summary={summary} />
        <View style={styles.card}>
          <Text size="h3" color="dark" fontWeight="bold" style={styles.title}>
            {$t({ defaultMessage: '期内发生额' })}
          </Text>
          <AccountFigures
            figures={[
              { label: $t({ defaultMessage: '应收总额' }), amount: summary.receivable_amount_sum },
              { label: $t({ defaultMessage: '应付总额' }), amount: summary.payable_amount_sum },
              { label: $t({ defaultMessage: '收款总额' }), amount: summary.receipt_amount_sum },
              { label: $t({ defaultMessage: '付款总额' }), amount: summary.payment_amount_sum },
            ]}
          />
        </View>
        <FundTable
          title={$t({ defaultMessage: '每日汇总' })}
          data={days}
          columns={columns()}
          cellTouch={(_, column, row) => openDocuments(column, row)}
        />
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  block: {
    gap: whitespace_xs,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fff',
  },
  rule: { marginBottom: whitespace },
  card: { marginVertical: whitespace, paddingTop: whitespace, backgroundColor: '#fff' },
  title: { paddingHorizontal: whitespace_lg },
});

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/calculate-detail',
  component: CalculationDetail,
  options: { title: $t({ defaultMessage: '余额计算详情' }) },
});
