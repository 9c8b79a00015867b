import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { priceScannedLines, type Transfer } from '#/trade/transfer/out/transferDocument';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export const openTransferGoodsEntry = ({ key: doc }: Transfer): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-out/scan-result' : 'vio/transfer-out/goods', {
    doc,
  });

/** Goes on with the unfinished transfer, at the prices of today where goods were scanned without one. */
export async function resumeTransfer(): Promise<void> {
  const transfer = draftOf(transferOutSlice);
  await priceScannedLines(transfer);
  openTransferGoodsEntry(transfer);
}
