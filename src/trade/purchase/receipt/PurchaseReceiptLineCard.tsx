import { OrderItem, type OrderItemProps } from '#/components/goods/OrderItem';
import { keepChange } from '#/documents/keepChange';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { getBarcode } from '#/services/goods/barcode';
import { isLotItem } from '#/services/goods/isLotItem';
import { rateOf } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';

interface Props extends Pick<OrderItemProps, 'editable' | 'disabled' | 'showAvatar' | 'onPress'> {
  line: ReceiveOrderLine;
  onChange?: (line: ReceiveOrderLine) => void;
  onRemove: () => void;
  /** The branch that receives: it decides which goods are kept by lot. */
  branchNum: number;
}

/** A line of a receipt. Its name is red while the production date that it needs is missing. */
export const PurchaseReceiptLineCard = ({ line, branchNum, onChange = () => {}, onRemove, ...rest }: Props) => (
  <OrderItem
    {...rest}
    {...quantityBounds(
      'receipt',
      useSession(({ setting }) => setting),
      line.itemUseQty,
    )}
    onChangeUseQty={(useQty) =>
      useQty ? keepChange(changeLine(line, { useQty }, { kind: 'receipt' }), onChange) : onRemove()
    }
    onChangeMemo={(itemMemo) => onChange({ ...line, itemMemo })}
    onRemove={onRemove}
    posImageDTOS={line.posImageDTOS}
    itemName={line.itemName}
    nameColor={line.noDate ? 'error' : 'dark'}
    priceAmount={isLotItem({ itemCostMode: line.itemCostMode, branchNum })}
    itemPrice={line.itemPrice}
    itemQty={line.itemQty}
    itemUseQty={line.itemUseQty}
    itemUseUnit={line.itemUseUnit}
    itemUsePrice={product(line.itemPrice || 0, rateOf(line))}
    itemMoney={line.itemMoney}
    itemLotNumber={line.itemLotNumber}
    itemMemo={line.itemMemo}
    itemPresentUseQty={line.itemPresentUseQty}
    itemPresentUseUnit={line.itemPresentUnit}
    priceAuthority={RECEIVE_PRICE}
    extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(line.itemBarcodes) })]}
  />
);
