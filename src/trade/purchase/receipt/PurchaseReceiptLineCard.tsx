import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { keepChange } from '#/documents/keepChange';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { isLotItem } from '#/services/goods/isLotItem';
import { rateOf } from '#/services/goods/units';
import { navigate } from '#/services/navigation/rootNavigation';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import {
  isReceiptEditable,
  RECEIVE_PRICE,
  type Receipt,
  removeReceiptLine,
  saveReceiptLine,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';

interface Props {
  receipt: Receipt;
  line: ReceiveOrderLine;
}

/**
 * A line of a receipt. Lines of a saved receipt are changed in their editor. The name is red while a required
 * production date is missing.
 */
export function PurchaseReceiptLineCard({ receipt, line }: Props) {
  const order = useReceiptOrder(receipt);
  const setting = useSession((state) => state.setting);
  const isNew = !receipt.key;
  const mayChange = isNew || isReceiptEditable(order);
  const save = (changed: ReceiveOrderLine) => saveReceiptLine(receipt, changed);
  const remove = () => removeReceiptLine(receipt, line);
  const change = (useQty: number) =>
    useQty ? keepChange(changeLine(line, { useQty }, { kind: 'receipt' }), save) : remove();
  const open = () =>
    mayChange
      ? navigate('vio/purchase-receive/detail', { item: line, doc: receipt.key })
      : navigate('vio/receive-orders/detail', { item: line, order });
  return (
    <OrderItem
      {...ofLine(line)}
      {...quantityBounds('receipt', setting, line.itemUseQty)}
      editable={isNew}
      showAvatar={isNew}
      // The last line of a saved receipt can't be removed.
      disabled={!mayChange || (!isNew && order.details.length < 2)}
      nameColor={line.noDate ? 'error' : 'dark'}
      priceAmount={isLotItem({ itemCostMode: line.itemCostMode, branchNum: order.branchNum ?? 0 })}
      itemUsePrice={product(line.itemPrice || 0, rateOf(line))}
      priceAuthority={RECEIVE_PRICE}
      onChangeUseQty={change}
      onChangeMemo={(itemMemo) => save({ ...line, itemMemo })}
      onRemove={remove}
      onPress={open}
    />
  );
}
