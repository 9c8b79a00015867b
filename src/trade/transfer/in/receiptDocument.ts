import { useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { NO_PRICE_AUTH } from '#/services/platform/appConstants';
import type { TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';

/** The right to see prices of received goods. Prices of direct sales are hidden from all users. */
export const RECEIPT_PRICE = '调入价查看';
export const receiptPriceAuthority = (order: Pick<TransferInOrder, 'orderSource'> | undefined): string =>
  order?.orderSource === '直销' ? NO_PRICE_AUTH : RECEIPT_PRICE;

/** Returns the receipt stored on the device. */
export function useTransferReceipt() {
  const document = useDocument(transferConfirmSlice);
  const state = useDocumentState(document, (all) => all);
  const orders = [...state.orders.values()];
  const { setItem, setItems, clear } = transferConfirmSlice.actions;
  return {
    document,
    state,
    /** The order whose fields stand for all. It is a direct sale if there is one, as that hides the prices. */
    first: (orders.find(({ orderSource }) => orderSource === '直销') ?? orders[0]) as ReceivedOrder | undefined,
    /** All orders were fully received before. */
    isDone: orders.length > 0 && orders.every(({ orderStateType }) => orderStateType === 3),
    setLine: (line: ReceivedLine) => document.dispatch(setItem(line)),
    setLines: (lines: ReceivedLine[]) => document.dispatch(setItems(lines)),
    clear: () => document.dispatch(clear()),
  };
}
