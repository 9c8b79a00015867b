import { isGone, once } from '#/documents/takeOnce';
import { formatOrderDetailNum } from '#/services/documents/lineNumber';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, type SentFields, sentFields } from '#/services/documents/sentFields';
import { getBarcode } from '#/services/goods/barcode';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { backOffice } from '#/services/http/calls';
import { type FilePart, fileForm } from '#/services/http/fileForm';
import { type Paging, paging } from '#/services/http/paging';
import { product } from '#/services/numbers/round';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import { purchaseLookups } from '#/trade/purchase/purchaseLookups';
import type { OcrPicture } from '#/trade/purchase/receipt/ocrTable';
import { type ReceiveOrder, type ReceiveOrderLine, receivedOn } from '#/trade/purchase/receipt/receipt';
import { openUseQty, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

const receipts = backOffice('/vireon-center/v2/purchase/receiveOrder', 'content');

// Goods

const ofDepartment = (): GoodsQuery => ({ itemDepartment: getSession().user.appUserDepartment });

export const {
  getItems: getGoodsToReceive,
  searchItems: searchGoodsToReceive,
  getItemByScan: getScannedGoodsToReceive,
} = purchaseLookups<ReceivedGoods>({
  // The matrix tells which goods need a production date.
  defaults: { orderType: '采购订单', queryCategoryParam: true, queryItemHasMatrix: true },
  extra: [
    'itemLatestInPrice',
    'enableHighPriceThanSupplierPrice',
    'posItemMatrix',
    'itemFixAssistCostPrice',
    'itemBranchSalePrice',
    ...fieldsToAsk('receiveOrder'),
  ],
  scope: ofDepartment,
  scanScope: () => ({ ignoreItemTypes: '4', ...ofDepartment() }),
});

// Receipts

export const getReceiveOrder = receipts.get<ReceiveOrder, string>((orderFid) => `/read/${orderFid}`, {
  write: () => ({ queryBarcode: true }),
  read: ({ details, orderMemo, ...order }: ReceiveOrder) => ({
    ...order,
    orderMemo: orderMemo ?? '',
    details: details ?? [],
  }),
});

/** Several branches, suppliers or goods are joined by ",". */
interface ReceiptQuery extends DocumentFilters {
  branchNums?: number | string;
  supplierNums?: number | string;
  itemNums?: string;
  /** Leaves out receipts that were returned before. */
  unReturnFlag?: boolean;
}

export interface ReceiptRow extends Omit<ReceiveOrder, 'details'> {
  /** The total money of all receipts found. */
  totalMoneySum?: number;
}

const find = receipts.postList<ReceiptRow, ReceiptQuery & Paging & { branchNumStr?: number | string }>(
  '/find/branchNum',
  { headers: ({ branchNumStr }): Record<string, string> => ({ 'x-branch-nums': String(branchNumStr ?? '') }) },
);
export const getReceiveOrders = (page: number, limit: number, { branchNums, ...filters }: ReceiptQuery = {}) =>
  find({ ...filters, ...paging(page, limit), branchNumStr: branchNums });

const LINE = {
  ...LINE_USES,
  itemName: 'sent',
  itemNum: 'sent',
  itemSalePrice: 'sent',
  itemPrice: 'sent',
  itemQty: 'sent',
  itemUseQty: 'sent',
  itemUseRate: 'sent',
  itemUseUnit: 'sent',
  itemAssistUnit: 'sent',
  itemLotNumber: 'sent',
  itemMemo: 'sent',
  orderDetailPurchaseQty: 'sent',
  itemProductDate: 'sent',
  appendMoney: 'sent',
  itemPresentUseQty: 'sent',
  itemPresentUnit: 'sent',
  itemPresentQty: 'sent',
  itemPresentUseRate: 'sent',
  freightMoney: 'sent',
  itemGradeNum: 'sent',
  itemTare: 'sent',
  itemCode: 'sent',
  itemSpec: 'sent',
  confirmed: 'shown',
  isCounted: 'shown',
  orderDetailPresentQty: 'shown',
  recievedAmount: 'shown',
  itemNeedProductDate: 'shown',
  noDate: 'shown',
  wmsBarcode: 'shown',
  parentItemBarcodes: 'shown',
} satisfies FieldUses<ReceiveOrderLine>;

const savedLine = (line: ReceiveOrderLine) => ({
  ...sentFields(line, LINE),
  ...(typeof line.orderDetailPurchaseQty === 'number' && { orderDetailPurchaseUseQty: openUseQty(line) }),
  ...(line.itemAssistUnit && line.itemUseUnit === line.itemAssistUnit && { itemAssistQty: line.itemUseQty }),
  itemUsePrice: product(line.itemPrice || 0, line.itemUseRate || 1),
  orderDetailNum: formatOrderDetailNum(line.orderDetailNum),
});

const HEAD = {
  ...COMMON_USES,
  branchNum: 'sent',
  orderFid: 'sent',
  orderUuid: 'sent',
  orderCreator: 'sent',
  purchaseOrderFid: 'sent',
  storehouseNum: 'sent',
  supplierNum: 'sent',
  orderMemo: 'sent',
  receiveOrderType: 'sent',
  supplierAgreementNo: 'sent',
  operator: 'sent',
  receiveOrderDate: 'made',
  orderedMemo: 'shown',
  purchaseOrderDeadline: 'shown',
  fromCenter: 'shown',
  beginsEmpty: 'shown',
  isOcr: 'shown',
  supplierName: 'shown',
  supplierMethod: 'shown',
  supplierMinOrderMoney: 'shown',
  supplierMinMoneyType: 'shown',
} satisfies FieldUses<ReceiveOrder>;

interface SavedReceipt extends SentFields<ReceiveOrder, typeof HEAD> {
  receiveOrderDate: string;
  user: UserInfo;
  splitGoods: true;
  isAudit: boolean;
  orderAuditor: string;
  details: ReturnType<typeof savedLine>[];
}
const save = receipts.post<string, SavedReceipt>('/saveOrUpdate', { right: toSave('收货单制单', '收货单审核') });

/** Returns the number of the saved receipt. */
export function saveReceiveOrder(order: ReceiveOrder, isAudit = false): Promise<string> {
  const { user } = getSession();
  return save({
    ...sentFields(order, HEAD),
    receiveOrderDate: receivedOn(order),
    user: getUserInfo(user),
    splitGoods: true,
    isAudit,
    orderAuditor: isAudit ? user.userName : '',
    details: order.details.map(savedLine),
  });
}

export const deleteReceiveOrder = once(
  receipts.post<void, { orderFid: string }>('/delete'),
  isGone(({ orderFid }) => getReceiveOrder(orderFid)),
);

interface PricedGoods {
  itemNum: number;
  itemPrice: number;
}
const checkPrices = backOffice('/vireon-center/v2/chain/receiveOrder', 'content').post<
  { receiveOrderCheckItems?: { itemName: string }[] } | undefined,
  Pick<ReceiveOrder, 'branchNum' | 'storehouseNum'> & { receiveOrderCheckItems: PricedGoods[] }
>('/checkOrder');

/** Returns the goods with an unusual price. */
export async function checkReceiptPrices({ branchNum, storehouseNum, details }: ReceiveOrder) {
  const receiveOrderCheckItems = details.map(({ itemNum, itemPrice }) => ({ itemNum, itemPrice }));
  const answer = await checkPrices({ branchNum, storehouseNum, receiveOrderCheckItems });
  return answer?.receiveOrderCheckItems ?? [];
}

interface SuppliedGoods {
  itemNum: number;
  itemName: string;
  itemCode?: string;
  itemBarcode?: string;
}
const checkSupplier = receipts.post<
  { details?: SuppliedGoods[] } | undefined,
  Pick<ReceiveOrder, 'branchNum' | 'supplierNum'> & { details: SuppliedGoods[] }
>('/checkItemSupplier');

/** Returns the goods that the supplier doesn't deliver. */
export async function checkOrderSupplier({ supplierNum, branchNum, details }: ReceiveOrder) {
  const goods = details.map(({ itemNum, itemCode, itemName, itemBarcodes }) => ({
    itemNum,
    itemCode,
    itemName,
    itemBarcode: getBarcode(itemBarcodes),
  }));
  return (await checkSupplier({ supplierNum, branchNum, details: goods }))?.details ?? [];
}

/** Returns the address of a PDF. */
export const shareReceiveOrderPrint = backOffice('/vireon-center/center/transfer/quorix.vio.', 'data').post<
  string,
  { order_fids: string[]; show_price: boolean }
>('receiveorder.print');

// Photographed delivery notes

const recognise = backOffice('/vireon-center/v2/basic', 'content').post<
  { data?: { subImages?: OcrPicture[] } } | undefined,
  FormData
>('/recognizeAllText', { headers: { Accept: 'application/json' } });

/** Reads the tables of a photo. */
export async function uploadOrcImages(
  { posFile, type = 'Table' }: { posFile: FilePart; type?: string },
  extra: Record<string, string> = {},
): Promise<OcrPicture[]> {
  const answer = await recognise(await fileForm({ ...extra, type }, 'file', [posFile]));
  return answer?.data?.subImages ?? [];
}
