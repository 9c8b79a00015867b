import { openedDocument } from '#/documents/openDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { mayEditTransfer } from '#/trade/fund/cashTransfer/cashTransfer';
import { cashTransferSlice } from '#/trade/fund/moneyDrafts';

/** Shows an opened transfer to those who may change it in the editor, and to others as it is. */
export function showTransfer(doc: string): void {
  const transfer = openedDocument(cashTransferSlice, doc)!.get().record;
  navigate(mayEditTransfer(transfer) ? 'vio/transfer-money/edit' : 'vio/transfer-money/detail', {
    doc,
  });
}
