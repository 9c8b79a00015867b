import { OrderItem } from '#/components/OrderItem';
import { $t } from '#/services/intl';
import { navigate } from '#/services/rootNavigation';
import { product } from '#/services/round';
import { removeTransferLine, saveTransferLine } from '#/store/transferOut/transferDraft';
import type { TransferOutLine } from '#/store/transferOut/transferOut';

interface Props {
  line: TransferOutLine;
  /** Who may see the prices. */
  authority: string;
}

/** A line of the draft, whose quantity and notes are changed in place. */
export function TransferLineCard({ line, authority }: Props) {
  const change = (itemUseQty: number, itemMemo: string) => {
    if (itemUseQty > 0)
      saveTransferLine({ ...line, itemUseQty, itemQty: product(itemUseQty, line.itemUseRate), itemMemo });
    else removeTransferLine(line);
  };
  return (
    <OrderItem
      posImageDTOS={line.posImageDTOS}
      itemName={line.itemName}
      itemMemo={line.itemMemo}
      itemUseUnit={line.itemUseUnit}
      itemUseQty={line.itemUseQty}
      itemUsePrice={product(line.itemPrice || 0, line.itemUseRate)}
      itemLotNumber={line.itemLotNumber}
      priceAuthority={authority}
      extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' })]}
      onChange={change}
      onRemove={() => removeTransferLine(line)}
      onPress={() => navigate('vio/transfer-out/detail', { item: line })}
    />
  );
}
