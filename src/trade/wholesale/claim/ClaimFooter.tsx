import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { orderStatistic } from '#/services/documents/statistics';
import { CLAIM_PRICE, type Claim, holds, useClaimOrder } from '#/trade/wholesale/claim/claim';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  claim: Claim;
}

/** What an application comes to, and what can be done with it. */
export function ClaimFooter({ claim, actions }: Props) {
  const { whsInnerOrderDetails: lines } = useClaimOrder(claim);
  const { money, count, amount, present } = orderStatistic(lines);
  return (
    <ActionFooter
      money={holds(CLAIM_PRICE) ? money : '***'}
      count={count}
      amount={amount}
      present={present}
      actions={actions}
    />
  );
}
