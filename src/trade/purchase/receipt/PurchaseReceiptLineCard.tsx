import { OrderItem, type OrderItemProps } from '#/components/goods/OrderItem';
import { getBarcode } from '#/services/goods/barcode';
import { isLotItem } from '#/services/goods/isLotItem';
import { rateOf } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';

interface Props
  extends Pick<OrderItemProps, 'editable' | 'disabled' | 'showAvatar' | 'onChange' | 'onRemove' | 'onPress'> {
  line: ReceiveOrderLine;
  /** The branch that receives: it decides which goods are kept by lot. */
  branchNum: number;
}

/** A line of a receipt. Its name is red while the production date that it needs is missing. */
export const PurchaseReceiptLineCard = ({ line, branchNum, ...rest }: Props) => (
  <OrderItem
    {...rest}
    posImageDTOS={line.posImageDTOS}
    itemName={line.itemName}
    nameColor={line.noDate ? 'error' : 'dark'}
    priceAmount={isLotItem({ itemCostMode: line.itemCostMode, branchNum })}
    itemPrice={line.itemPrice}
    itemQty={line.itemQty}
    itemUseQty={line.itemUseQty}
    itemUseUnit={line.itemUseUnit}
    itemUsePrice={product(line.itemPrice || 0, rateOf(line))}
    itemLotNumber={line.itemLotNumber}
    itemMemo={line.itemMemo}
    itemPresentUseQty={line.itemPresentUseQty}
    itemPresentUseUnit={line.itemPresentUnit}
    priceAuthority={RECEIVE_PRICE}
    extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(line.itemBarcodes) })]}
  />
);
