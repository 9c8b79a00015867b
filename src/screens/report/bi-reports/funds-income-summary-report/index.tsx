import dayjs from 'dayjs';
import { BiBranchList, type BranchMoneyGroup } from '#/screens/report/bi-reports/BiBranchList';
import { aboutBranch, type BranchMoney, type MoneyTotals } from '#/screens/report/bi-reports/branchMoney';
import {
  fundGroups,
  groupOf,
  NO_GROUP,
  sharedFigure,
} from '#/screens/report/bi-reports/funds-income-summary-report/fundGroups';
import { type FundsType, fundsSides } from '#/screens/report/bi-reports/funds-income-summary-report/fundsFigures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Returns a card for each shared account, and one for each branch with an account of its own. */
const byAccount = (rows: readonly BranchMoney[], { groupSum }: MoneyTotals): BranchMoneyGroup[] =>
  fundGroups(rows).map(({ key, branches }) => {
    if (key === NO_GROUP) return { key, branches };
    return {
      key,
      branches,
      card: {
        name: branches[0]?.groupName,
        amount: groupSum?.[`balance${key}`],
        lines: [
          { name: $t({ defaultMessage: '期初金额' }), value: sharedFigure(branches, 'lastDayBalance') },
          { name: $t({ defaultMessage: '提现' }), value: sharedFigure(branches, 'payOutMoney') },
          { name: $t({ defaultMessage: '充值' }), value: sharedFigure(branches, 'cardInputMoney') },
        ],
      },
    };
  });

/** Shows the balances of the branches' accounts, with income and expenses. */
const FundsIncome = ({ navigation }: ScreenProps) => (
  <BiBranchList
    title={$t({ defaultMessage: '门店收支汇总' })}
    formulas={[$t({ defaultMessage: '余额=收入金额-支出金额' })]}
    summary={(totals) => ({
      head: {
        // The balance is known up to yesterday, whatever the chosen period is.
        name: $t({ defaultMessage: '余额（截止{date}）' }, { date: dayjs().subtract(1, 'day').format('YYYY-MM-DD') }),
        value: totals.balanceSum,
      },
      figures: [
        { name: $t({ defaultMessage: '总收入金额' }), value: totals.paymentReceiveMoneySum },
        { name: $t({ defaultMessage: '总支出金额' }), value: totals.paymentPaidMoneySum },
        { name: $t({ defaultMessage: '期初金额' }), value: totals.lastDayBalanceSum },
      ],
    })}
    groups={byAccount}
    card={(branch, asked) => {
      const isAlone = groupOf(branch) === NO_GROUP;
      const sides = fundsSides(isAlone);
      const openDays = (type: FundsType) =>
        navigation.navigate('report/bi-reports/funds-income-summary-report/field-detail', {
          title: branch.branchName ?? '',
          type,
          hasKey: isAlone,
          defaultQuery: aboutBranch(asked, branch),
        });
      const lines = (Object.keys(sides) as FundsType[]).map((type) => ({
        name: sides[type].name,
        value: branch[sides[type].key],
        parts: sides[type].parts.map(({ name, key }) => ({ name, value: branch[key] })),
        onPress: () => openDays(type),
      }));
      const opening = { name: $t({ defaultMessage: '期初金额' }), value: branch.lastDayBalance };
      return { amount: 'balance', lines: isAlone ? [...lines, opening] : lines };
    }}
  />
);

export const StackScreen = defineScreen({
  name: 'report/bi-reports/funds-income-summary-report/index',
  component: FundsIncome,
  options: { title: $t({ defaultMessage: '资金收支汇总报表' }) },
});
