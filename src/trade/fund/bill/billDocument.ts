import { inWords } from '#/services/text/storedWords';
import { getTettlementOrder, type InnerSettlement, type SettlementBill } from '#/trade/fund/bill/billsService';
import { getTransferInOrder, type TransferInOrder } from '#/trade/transfer/in/chainTransferService';
import type { TransferOutOrder } from '#/trade/transfer/out/transferOut';
import { getTransferOutOrder } from '#/trade/transfer/out/transferOutService';

const TRANSFER_OUT = '调出单';
const TRANSFER_IN = '调入单';
const SETTLEMENT = '门店结算单';

/** The kinds of bills, as the back office calls them. */
export const ACCOUNT_TYPES = [
  TRANSFER_OUT,
  TRANSFER_IN,
  '加盟店预收',
  '其他收支（应付）',
  '其他收支（应收）',
  '会员卡结算',
  SETTLEMENT,
  '收货单',
];

/** Returns a text such as "其他收支（应付）(运费)". */
export const billTypeOf = ({ orderType, otherInoutKind }: SettlementBill): string =>
  otherInoutKind ? `${inWords(orderType)}(${otherInoutKind})` : inWords(orderType);

/** The document of a bill. Documents of other kinds aren't read. */
export interface BillDocument {
  transferOut?: TransferOutOrder;
  transferIn?: TransferInOrder;
  settlement?: InnerSettlement;
}

/** Documents may come without lines. */
const withLines = <Order extends { details: unknown[] }>(order?: Order): Order | undefined =>
  order && { ...order, details: order.details ?? [] };

const readers: Record<string, (orderNo: string) => Promise<BillDocument>> = {
  [TRANSFER_OUT]: async (orderNo) => ({ transferOut: withLines(await getTransferOutOrder(orderNo)) }),
  [TRANSFER_IN]: async (orderNo) => ({ transferIn: withLines(await getTransferInOrder(orderNo)) }),
  [SETTLEMENT]: async (orderNo) => ({ settlement: await getTettlementOrder({ orderNo }) }),
};
export const readBillDocument = async ({ orderType, orderNo }: SettlementBill): Promise<BillDocument> =>
  (await readers[orderType]?.(orderNo)) ?? {};
