import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { orderStatistic } from '#/services/documents/statistics';
import { useMay } from '#/services/rights/may';
import { SALE_PRICE, type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import { soldLines } from '#/trade/wholesale/sale/saleLines';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  sale: Sale;
}

/** The totals of a sale, and what can be done with it. */
export function SaleFooter({ sale, actions }: Props) {
  const lines = soldLines(useSaleOrder(sale).details);
  const { money, count, amount, present } = orderStatistic(lines);
  const mayPrice = useMay(SALE_PRICE);
  return (
    <ActionFooter money={mayPrice ? money : '***'} count={count} amount={amount} present={present} actions={actions} />
  );
}
