import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { orderStatistic } from '#/services/documents/statistics';
import { useMay } from '#/services/rights/may';
import {
  useWholesaleReturnOrder,
  WHOLESALE_RETURN_PRICE,
  type WholesaleReturn,
} from '#/trade/wholesale/return/returnDocument';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  document: WholesaleReturn;
}

/** The totals of a wholesale return, and what can be done with it. */
export function WholesaleReturnFooter({ document, actions }: Props) {
  const { money, count, amount, present } = orderStatistic(useWholesaleReturnOrder(document).details);
  const mayPrice = useMay(WHOLESALE_RETURN_PRICE);
  return (
    <ActionFooter money={mayPrice ? money : '***'} count={count} amount={amount} present={present} actions={actions} />
  );
}
