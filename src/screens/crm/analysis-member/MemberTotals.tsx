import { cardSumBalance, customerSumTotal } from '#/screens/crm/analysis-member/memberTotalsService';
import { $t } from '#/services/text/intl';
import { type ReportQuery, userCenterIds } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { LoadedCards } from '#/trade/report/ValueCards';

const load = async ({ query }: { query: ReportQuery['branches'] }) => {
  const branches = { branch_ids: userCenterIds(query) };
  const [balance, members] = await Promise.all([cardSumBalance(branches), customerSumTotal(branches)]);
  return { money: balance?.balance_money, count: members?.customer_count };
};

/** Shows the number of the branches' members today, and the balance of their cards. */
export const MemberTotals = ({ branches }: Pick<ReportQuery, 'branches'>) => (
  <LoadedCards
    from={useAnswer({ query: branches }, load)}
    cards={(totals) => [
      { key: 'count', name: $t({ defaultMessage: '会员总数' }), value: totals?.count, precision: 0 },
      { key: 'money', name: $t({ defaultMessage: '会员卡余额' }), value: totals?.money },
    ]}
  />
);
