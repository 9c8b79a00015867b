import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { goodsDiscountProblem } from '#/trade/wholesale/overpaid';
import { PaymentForm } from '#/trade/wholesale/PaymentForm';
import { SALE_PRICE } from '#/trade/wholesale/sale/sale';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

type SalePayment = Pick<WholesaleSaleOrder, 'payMoney' | 'payDiscount' | 'paymentType'>;

export interface Params {
  order: SalePayment & Pick<WholesaleSaleOrder, 'state' | 'bookedPayMoney'>;
  /** The sum of the lines. */
  money: number;
  /** Absent if the payment can't be changed. */
  onChange?: (payment: SalePayment) => void;
}

/** Edits the client's payment for a sale, and the discount. */
function SalePay({ navigation, route }: ScreenProps<Params>) {
  const { order, money, onChange } = route.params;
  return (
    <PaymentForm
      navigation={navigation}
      payment={{ paid: order.payMoney || 0, discount: order.payDiscount || 0, type: order.paymentType || '现金' }}
      paidBefore={may(SALE_PRICE) ? order.bookedPayMoney : undefined}
      // Without goods any discount can be noted. The save checks it again.
      check={({ discount }) => (money ? goodsDiscountProblem(money, discount) : undefined)}
      onChange={
        onChange && order.state.stateCode === 1
          ? ({ paid, discount, type }) => onChange({ payMoney: paid, payDiscount: discount, paymentType: type })
          : undefined
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out/pay',
  component: SalePay,
  options: { title: $t({ defaultMessage: '付款信息' }) },
});
