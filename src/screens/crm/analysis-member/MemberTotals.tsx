import { LoadFailure } from '#/components/page/LoadFailure';
import { cardSumBalance, customerSumTotal } from '#/screens/crm/analysis-member/memberTotalsService';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';
import { type ReportQuery, userCenterIds } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { ValueCards } from '#/trade/report/ValueCards';

const load = async ({ query }: { query: ReportQuery['branches'] }) => {
  const branches = { branch_ids: userCenterIds(query) };
  const [balance, members] = await Promise.all([cardSumBalance(branches), customerSumTotal(branches)]);
  return { money: balance?.balance_money, count: members?.customer_count };
};

/** How many members the branches have today, and what lies on their cards. */
export function MemberTotals({ branches }: Pick<ReportQuery, 'branches'>) {
  const { data, error, isLoading, reload } = useAnswer({ query: branches }, load);
  if (!data && !isLoading) return <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />;
  return (
    <ValueCards
      loading={!data}
      cards={[
        { key: 'count', name: $t({ defaultMessage: '会员总数' }), value: data?.count, precision: 0 },
        { key: 'money', name: $t({ defaultMessage: '会员卡余额' }), value: data?.money },
      ]}
    />
  );
}
