import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { orderStatistic } from '#/services/documents/statistics';
import type { OrderLine } from '#/services/goods/records';
import { useMay } from '#/services/rights/may';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions' | 'freight' | 'hidable' | 'onPress'> {
  lines: readonly OrderLine[];
  /** The right to see the money. */
  priceRight: string;
}

/** The totals of a wholesale document, with its actions. */
export function WholesaleFooter({ lines, priceRight, ...more }: Props) {
  const mayPrice = useMay(priceRight);
  const { money, count, amount, present } = orderStatistic(lines);
  return <ActionFooter {...more} money={mayPrice ? money : '***'} count={count} amount={amount} present={present} />;
}
