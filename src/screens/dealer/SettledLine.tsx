import { OrderItem } from '#/components/goods/OrderItem';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  line: WholesaleLine;
  /** Who may see what it cost. */
  priceAuthority: string;
  onPress: () => void;
}

/** A line of what the client has got or returned. Nothing of it can be changed here. */
export const SettledLine = ({ line, priceAuthority, onPress }: Props) => (
  <OrderItem
    {...line}
    showAvatar={false}
    editable={false}
    disabled
    numberOfLines={2}
    itemQty={undefined}
    itemPresentUseUnit={line.itemPresentUnit}
    priceAuthority={priceAuthority}
    onPress={onPress}
  />
);
