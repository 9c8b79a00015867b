import {
  askBoth,
  type BranchOperationFigure,
  type OperationFigure,
  paired,
} from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { PeriodFigures } from '#/screens/report/branch-operation-report/PeriodFigures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** A press on a figure opens its parts, or the branches behind it. */
type Figure = BranchOperationFigure | (OperationFigure & { parts: 'cash' | 'discount' | 'payment' | 'deposit' });

const MONEY = 'mobileBusinessMoney';
const RECEIPTS = 'mobileBusinessDiscount';

const figures = (): Figure[] => [
  { key: 'businessMoney', label: $t({ defaultMessage: '营业额' }), path: MONEY },
  { key: 'discountMoney', label: $t({ defaultMessage: '优惠折扣' }), parts: 'discount' },
  { key: 'receiptAvgMoney', label: $t({ defaultMessage: '平均客单价' }), path: RECEIPTS },
  { key: 'receiptCount', label: $t({ defaultMessage: '客单量' }), path: RECEIPTS },
  { key: 'businessMoney', label: $t({ defaultMessage: '营业收款' }), parts: 'payment' },
  { key: 'cashTotal', label: $t({ defaultMessage: '现金累计' }), parts: 'cash' },
  { key: 'cardDeposit', label: $t({ defaultMessage: '卡存款' }), parts: 'deposit' },
  { key: 'cardAddedCount', label: $t({ defaultMessage: '新增会员' }), path: 'mobileBusinessNewCard' },
  { key: 'consumeMoney', label: $t({ defaultMessage: '储值卡消费金额' }), path: MONEY },
  { key: 'consumeMoneyRate', label: $t({ defaultMessage: '储值卡消费占比' }), path: MONEY, unit: 'percent' },
];

/** Shows the figures of all branches together. */
function BranchOperation({ navigation }: ScreenProps) {
  const load = async ({ group: date, ...days }: OperationPeriod) => {
    const shown = figures();
    const replies = await askBoth(days, { report: 'mobileBusiness', figures: shown.map(({ key }) => key) });
    const open = (figure: Figure) =>
      'parts' in figure
        ? navigation.navigate(`report/branch-operation-report/${figure.parts}`, { date })
        : navigation.navigate('report/branch-operation-report/branch-data', { report: figure, date });
    return [{ rows: shown.map((figure) => ({ ...paired(figure, replies), onPress: () => open(figure) })) }];
  };
  return <PeriodFigures navigation={navigation} load={load} />;
}

export const StackScreen = defineScreen({
  name: 'report/branch-operation-report/data',
  component: BranchOperation,
  options: { title: $t({ defaultMessage: '门店经营分析' }) },
});
