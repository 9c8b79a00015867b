import { FigureParts } from '#/screens/report/branch-operation-report/FigureParts';
import type { OperationFigure, PartsParams } from '#/screens/report/branch-operation-report/operationFigures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type Params = PartsParams;

const discounts = (): OperationFigure[] => [
  { key: 'discountMoney', label: $t({ defaultMessage: '优惠折扣总额' }) },
  { key: 'cardUserDiscount', label: $t({ defaultMessage: '会员折扣' }) },
  { key: 'policyDiscount', label: $t({ defaultMessage: '促销折扣' }) },
  { key: 'otherDiscount', label: $t({ defaultMessage: '其他折扣' }) },
  { key: 'orderRound', label: $t({ defaultMessage: '四舍五入' }) },
  { key: 'clientDiscount', label: $t({ defaultMessage: '客户折扣' }) },
  { key: 'mgrDiscount', label: $t({ defaultMessage: '经理折扣' }) },
];

const Discount = (props: ScreenProps<Params>) => (
  <FigureParts {...props} report="mobileBusinessDiscount" figures={discounts()} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/discount',
  component: Discount,
  options: { title: $t({ defaultMessage: '优惠折扣' }) },
});
