import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useOrderStatistic } from '#/services/documents/statistics';
import { round } from '#/services/numbers/round';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { SALE_PRICE, type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import { saleMoney } from '#/trade/wholesale/sale/saleKind';
import { soldLines } from '#/trade/wholesale/sale/saleLines';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  sale: Sale;
}

/** The totals of a sale, and what can be done with it. */
export function SaleFooter({ sale, actions }: Props) {
  const lines = soldLines(useSaleOrder(sale).details);
  const { count, amount, present } = useOrderStatistic(lines);
  const mayPrice = useSession(({ user }) => authUser(user.privileges, SALE_PRICE));
  return (
    <ActionFooter
      money={mayPrice ? round(saleMoney(lines), 2, 'halfUp') : '***'}
      count={count}
      amount={round(amount, 3)}
      present={present}
      actions={actions}
    />
  );
}
