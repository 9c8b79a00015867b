import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { priceScannedLines, type Transfer } from '#/trade/transfer/out/transferDocument';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';

/** Opens the scan page or the list of goods, by the user's preference. */
export const openTransferGoodsEntry = ({ key: doc }: Transfer): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-out/scan-result' : 'vio/transfer-out/goods', {
    doc,
  });

/** Continues the unfinished transfer, and adds the current prices to lines that were scanned without one. */
export async function resumeTransfer(): Promise<void> {
  const transfer = draftOf(transferOutSlice);
  await priceScannedLines(transfer);
  openTransferGoodsEntry(transfer);
}
