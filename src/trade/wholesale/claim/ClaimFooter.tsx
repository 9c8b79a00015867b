import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { orderStatistic } from '#/services/documents/statistics';
import { round } from '#/services/numbers/round';
import { CLAIM_PRICE, type Claim, holds, useClaimOrder } from '#/trade/wholesale/claim/claim';
import { saleMoney } from '#/trade/wholesale/sale/saleKind';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  claim: Claim;
}

/** What an application comes to, and what can be done with it. */
export function ClaimFooter({ claim, actions }: Props) {
  const { whsInnerOrderDetails: lines } = useClaimOrder(claim);
  const { count, amount, present } = orderStatistic(lines);
  return (
    <ActionFooter
      money={holds(CLAIM_PRICE) ? round(saleMoney(lines), 2, 'halfUp') : '***'}
      count={count}
      amount={amount}
      present={present}
      actions={actions}
    />
  );
}
