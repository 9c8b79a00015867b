import { OrderItem, type OrderItemProps } from '#/components/goods/OrderItem';
import type { OrderLine } from '#/services/goods/records';

interface Props extends OrderItemProps {
  line: OrderLine;
}

/** A line of a wholesale document. Its actions depend on the document. */
export const WholesaleLineCard = ({ line, ...more }: Props) => (
  <OrderItem {...line} itemUnit={undefined} itemPresentUseUnit={line.itemPresentUnit} showAvatar={false} {...more} />
);
