import { DocumentNotes } from '#/documents/DocumentNotes';
import { keepTransfer, transferDraft, useTransferDraft } from '#/trade/transferOut/transferDraft';

/** The pictures and the remark of the transfer at hand. */
export function TransferNotes({ editable }: { editable?: boolean }) {
  const { images, orderMemo } = useTransferDraft();
  return (
    <DocumentNotes
      editable={editable}
      images={images}
      onChangeImages={(changed) => keepTransfer({ ...transferDraft(), images: changed })}
      memo={orderMemo}
      onChangeMemo={(memo) => keepTransfer({ ...transferDraft(), orderMemo: memo })}
    />
  );
}
