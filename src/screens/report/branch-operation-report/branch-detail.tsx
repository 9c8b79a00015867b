import {
  askBoth,
  cashFigures,
  type OperationFigure,
  type PartsParams,
  paired,
} from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { type FigureSection, PeriodFigures } from '#/screens/report/branch-operation-report/PeriodFigures';
import { deposits, loadWays, receipts } from '#/screens/report/branch-operation-report/waysToPay';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { fetchReport } from '#/trade/report/reportService';

export interface Params extends PartsParams {
  branchNum: number;
  branchName: string;
}

/** The sections that are filled by one report each. */
const details = (): Record<'money' | 'average' | 'count' | 'discount' | 'members', OperationFigure[]> => ({
  money: [
    { key: 'businessMoney', label: $t({ defaultMessage: '营业额' }) },
    { key: 'businessMoneyRate', label: $t({ defaultMessage: '会员销售占比' }), unit: 'percent' },
  ],
  average: [
    { key: 'receiptAvgMoney', label: $t({ defaultMessage: '平均客单价' }) },
    { key: 'receiptVipAvgMoney', label: $t({ defaultMessage: '会员销售客单价' }) },
    { key: 'receiptUnVipAvgMoney', label: $t({ defaultMessage: '非会员消费客单价' }) },
  ],
  count: [
    { key: 'receiptCount', label: $t({ defaultMessage: '客单量' }) },
    { key: 'receiptVipCount', label: $t({ defaultMessage: '会员客单量' }) },
    { key: 'receiptUnVipCount', label: $t({ defaultMessage: '非会员客单量' }) },
  ],
  discount: [
    { key: 'discountMoney', label: $t({ defaultMessage: '优惠折扣总额' }) },
    { key: 'clientDiscount', label: $t({ defaultMessage: '客户折扣' }) },
    { key: 'cardUserDiscount', label: $t({ defaultMessage: '会员折扣' }) },
    { key: 'otherDiscount', label: $t({ defaultMessage: '其他折扣' }) },
    { key: 'orderMgrDiscountMoney', label: $t({ defaultMessage: '经理折扣' }) },
    { key: 'orderRound', label: $t({ defaultMessage: '四舍五入' }) },
    { key: 'policyDiscount', label: $t({ defaultMessage: '促销折扣' }) },
  ],
  members: [{ key: 'cardAddedCount', label: $t({ defaultMessage: '新增会员数' }) }],
});

/** Reads the unusual operations of cashiers by kind, without a compared period. */
const loadAbnormal = ({ now }: OperationPeriod, branchNums: number[]) =>
  fetchReport(
    'mobileBusinessOtherInfo',
    { ...now, branchNums },
    { fields: ['paymentPayBy', ['returnAmount', 0], ['retailPoslogMoney', 0]] },
  );

/** Shows the figures of one branch. */
function BranchDetail({ navigation, route }: ScreenProps<Params>) {
  const { branchNum, branchName, date } = route.params;
  const openAbnormal = (abnormalType: string, { now }: OperationPeriod) =>
    navigation.navigate('report/abnormal-report/detail', {
      ...now,
      type: '自定义',
      branches: [{ branchNum, branchName }],
      abnormalType,
    });
  const load = async (period: OperationPeriod): Promise<FigureSection[]> => {
    const sections = details();
    const branchNums = [branchNum];
    const ask = (report: string, figures: readonly OperationFigure[]) =>
      askBoth(period, { report, figures: figures.map(({ key }) => key), branchNums });
    const [detail, cash, received, deposited, abnormal] = await Promise.all([
      ask('mobileBusinessDetail', Object.values(sections).flat()),
      ask('mobileBusinessCash', cashFigures()),
      loadWays(receipts(), period, branchNums),
      loadWays(deposits(), period, branchNums),
      loadAbnormal(period, branchNums),
    ]);
    const rowsOf = (name: keyof typeof sections) => sections[name].map((figure) => paired(figure, detail));
    return [
      { title: $t({ defaultMessage: '营业额' }), rows: rowsOf('money') },
      { title: $t({ defaultMessage: '平均客单价' }), rows: rowsOf('average') },
      { title: $t({ defaultMessage: '客单量' }), rows: rowsOf('count') },
      { title: $t({ defaultMessage: '营业收款' }), rows: received },
      { title: $t({ defaultMessage: '现金累计' }), rows: cashFigures().map((figure) => paired(figure, cash)) },
      { title: $t({ defaultMessage: '卡存款' }), rows: deposited },
      {
        title: $t({ defaultMessage: '异动数据分析' }),
        rows: abnormal.rows.map(({ paymentPayBy, returnAmount, retailPoslogMoney }) => ({
          label: inWords(String(paymentPayBy)),
          text: $t(
            { defaultMessage: '数量：{count} 金额：{money}' },
            { count: String(returnAmount), money: String(retailPoslogMoney) },
          ),
          onPress: () => openAbnormal(String(paymentPayBy), period),
        })),
      },
      { title: $t({ defaultMessage: '优惠折扣' }), rows: rowsOf('discount') },
      { title: $t({ defaultMessage: '会员数据分析' }), rows: rowsOf('members') },
    ];
  };
  return <PeriodFigures navigation={navigation} date={date} load={load} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/branch-detail',
  component: BranchDetail,
  options: ({ route }) => ({ title: route.params.branchName || $t({ defaultMessage: '门店经营分析' }) }),
});
