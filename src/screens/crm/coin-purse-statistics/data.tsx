import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import {
  coinWalletStatisticsDetailPage,
  coinWalletStatisticsTotalPage,
  type WalletBranchTotal,
  type WalletFlowRecord,
} from '#/screens/crm/coin-purse-statistics/changeWalletService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { numberOf } from '#/trade/report/figureText';
import { getDefaultReportParams, userCenterIds } from '#/trade/report/reportService';

interface Row {
  key: string;
  facts: Fact[];
}

const money = (name: string, amount: number | null | undefined): Fact => [name, numberOf(amount).toFixed(2)];
/** Returns a fact with 0 for a missing value, like in the sums. */
const text = (name: string, value: string | null | undefined): Fact => [name, value || '0'];

const branchRow = (total: WalletBranchTotal): Row => ({
  key: String(total.branch_id),
  facts: [
    text($t({ defaultMessage: '门店名称' }), total.branch_name),
    money($t({ defaultMessage: '存入金额' }), total.increase_money),
    money($t({ defaultMessage: '消费金额' }), total.decrease_money),
    money($t({ defaultMessage: '金额净值' }), total.subtract_money),
    money($t({ defaultMessage: '门店当前结余' }), total.balance_money),
  ],
});

const flowRow = (flow: WalletFlowRecord, key: string): Row => {
  const isIncrease = flow.type === 'INCREASE';
  return {
    key,
    facts: [
      text($t({ defaultMessage: '门店名称' }), flow.branch_name),
      text($t({ defaultMessage: '会员手机号' }), flow.phone),
      text($t({ defaultMessage: '结账时间' }), flow.created_at),
      text($t({ defaultMessage: '订单编号' }), flow.bill_num),
      money($t({ defaultMessage: '存入金额' }), isIncrease ? flow.money : 0),
      money($t({ defaultMessage: '消费金额' }), isIncrease ? 0 : flow.money),
    ],
  };
};

/** Shows the change wallets of members, by branch and by movement. */
function ChangeWallets({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(getDefaultReportParams);
  const fetch = async ({ tab, page, limit }: DocumentQuery): Promise<Row[]> => {
    const asked = {
      branch_ids: userCenterIds(query.branches),
      start: `${query.start} 00:00:00`,
      end: `${query.end} 23:59:59`,
      page_size: limit,
      page_number: page,
    };
    if (tab === 'total') return (await coinWalletStatisticsTotalPage(asked)).map(branchRow);
    const newestFirst = [{ property: 'createdAt', direction: 'DESC' }] as const;
    const flows = await coinWalletStatisticsDetailPage({ ...asked, orders: newestFirst });
    // A bill may move the wallet twice in a second, so the key includes the place.
    return flows.map((flow, index) => flowRow(flow, `${page} ${index}`));
  };
  return (
    <>
      <Queries.Branch value={query} onChange={setQuery} />
      <DocumentList<Row>
        navigation={navigation}
        tabs={[
          { key: 'total', title: $t({ defaultMessage: '零钱包流水' }) },
          { key: 'detail', title: $t({ defaultMessage: '零钱包明细' }) },
        ]}
        inputs={[query]}
        fetch={fetch}
        keyExtractor={({ key }) => key}
        renderItem={({ facts }) => <InfoCard facts={facts} />}
        gap={0}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'crm/coin-purse-statistics/data',
  component: ChangeWallets,
  options: { title: $t({ defaultMessage: '零钱包统计' }) },
});
