import { DocumentNotes } from '#/documents/DocumentNotes';
import { changeTransfer, type Transfer, useTransferOrder } from '#/trade/transfer/out/transferDocument';

/** The pictures and the remark of a transfer. */
export function TransferNotes({ transfer, editable }: { transfer: Transfer; editable?: boolean }) {
  const { images, orderMemo } = useTransferOrder(transfer);
  return (
    <DocumentNotes
      editable={editable}
      images={images}
      onChangeImages={(changed) => changeTransfer(transfer, { images: changed })}
      memo={orderMemo}
      onChangeMemo={(memo) => changeTransfer(transfer, { orderMemo: memo })}
    />
  );
}
