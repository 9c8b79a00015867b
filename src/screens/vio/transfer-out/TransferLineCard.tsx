import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { keepChange } from '#/documents/keepChange';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { navigate } from '#/services/navigation/rootNavigation';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import {
  changeTransferLine,
  removeTransferLine,
  saveTransferLine,
  type Transfer,
} from '#/trade/transfer/out/transferDocument';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

interface Props {
  transfer: Transfer;
  line: TransferOutLine;
  /** The right to see the prices. */
  authority: string;
}

/** Shows a line, and lets the user change its quantity and notes. */
export function TransferLineCard({ transfer, line, authority }: Props) {
  const setting = useSession((state) => state.setting);
  const changeQuantity = (useQty: number) => {
    if (!useQty) return removeTransferLine(transfer, line);
    keepChange(changeTransferLine(transfer, line, { useQty }), (counted) => saveTransferLine(transfer, counted));
  };
  return (
    <OrderItem
      {...ofLine(line)}
      barcode={line.itemBarcode}
      itemUsePrice={product(line.itemPrice || 0, line.itemUseRate)}
      priceAuthority={authority}
      {...quantityBounds('transfer', setting, line.itemUseQty)}
      onChangeUseQty={changeQuantity}
      onChangeMemo={(itemMemo) => saveTransferLine(transfer, { ...line, itemMemo })}
      onRemove={() => removeTransferLine(transfer, line)}
      onPress={() => navigate('vio/transfer-out/detail', { item: line, doc: transfer.key })}
    />
  );
}
