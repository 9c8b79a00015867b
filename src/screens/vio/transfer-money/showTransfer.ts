import { openedDocument } from '#/documents/openDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { mayEditTransfer } from '#/trade/fund/cashTransfer/cashTransfer';
import { cashTransferSlice } from '#/trade/fund/moneyDrafts';

/** Opens a transfer in the editor if the user may change it, and otherwise in its detail. */
export function showTransfer(doc: string): void {
  const transfer = openedDocument(cashTransferSlice, doc)!.get().record;
  navigate(mayEditTransfer(transfer) ? 'vio/transfer-money/edit' : 'vio/transfer-money/detail', {
    doc,
  });
}
