import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import type { Transfer } from '#/trade/transfer/out/transferDocument';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export const openTransferGoodsEntry = ({ key: doc }: Transfer): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/transfer-out/scan-result' : 'vio/transfer-out/goods', {
    doc,
  });
