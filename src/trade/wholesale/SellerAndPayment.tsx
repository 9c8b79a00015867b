import { ListItem } from '#/components/list/ListItem';
import { yuanText } from '#/services/numbers/moneyText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type Salesman, SalesmanItem } from '#/trade/wholesale/SalesmanItem';

interface Props {
  order: Salesman;
  isEditable: boolean;
  onChange: (salesman: Salesman) => void;
  payment: { type?: string; money?: number; discount?: number };
  /** The right to see the payment. Users who edit the document enter the payment, so they always see it. */
  priceRight: string;
  openPayment: () => void;
}

/** The payment and the salesman of a document. */
export function SellerAndPayment({ order, isEditable, onChange, payment, priceRight, openPayment }: Props) {
  const seesPayment = useMay(priceRight) || isEditable;
  const paid = joined(
    ' · ',
    `${payment.type || $t({ defaultMessage: '现金' })} ${yuanText(payment.money || 0)}`,
    payment.discount ? `${$t({ defaultMessage: '折扣' })} ${yuanText(payment.discount)}` : undefined,
  );
  return (
    <>
      <ListItem
        title={$t({ defaultMessage: '付款信息' })}
        extra={seesPayment ? paid : '***'}
        arrow={seesPayment}
        onPress={seesPayment ? openPayment : undefined}
      />
      {isEditable ? (
        <SalesmanItem order={order} onChange={onChange} />
      ) : (
        <ListItem title={$t({ defaultMessage: '销售员' })} extra={order.orderSeller} />
      )}
    </>
  );
}
