import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { selectLotItems } from '#/components/picker/selectLotItems';
import { auditTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import type { Changed } from '#/services/documents/changeLine';
import { type LineChange, moneyFollows } from '#/services/documents/lineRules';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { NO_PRICE_AUTH } from '#/services/platform/appConstants';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { changeSent, describedByLot, isPriced, priced, withDeposit } from '#/trade/transfer/out/transferLines';
import {
  type TransferOutLine,
  type TransferOutOrder,
  type TransferOutState,
  transferOutSlice,
} from '#/trade/transfer/out/transferOut';
import { getLotTransferPrice, transferGoods } from '#/trade/transfer/out/transferOutService';
import { createTransferLine, formatItemPrice } from '#/trade/transfer/out/transferPrices';

const { setItem, removeItem } = transferOutSlice.actions;

/** A transfer out that the user works on: the unfinished one or a saved one. */
export type Transfer = DocumentStore<TransferOutState>;

export const {
  useDocument: useTransfer,
  useOrder: useTransferOrder,
  changeOrder: changeTransfer,
  removeLine: removeTransferLine,
} = documentHandle(transferOutSlice, { set: setItem, remove: removeItem });

/** Stores the line with the deposit for its baskets. A changed price is rounded. */
export function saveTransferLine(transfer: Transfer, line: TransferOutLine): TransferOutLine {
  const stored = transfer.get().order.details.find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);
  const isPriced = stored?.itemUsePrice === line.itemUsePrice && stored.itemUseRate === line.itemUseRate;
  const rounded = isPriced ? line : moneyFollows(formatItemPrice(line, getSession().setting), line);
  const kept = withDeposit(rounded, stored);
  transfer.dispatch(setItem(kept));
  return kept;
}

/** The right to see the prices of a transfer. Prices of direct sales are hidden from all users. */
export const TRANSFER_PRICE = '配送价查看';
export const priceAuthority = ({ orderSource }: Pick<TransferOutOrder, 'orderSource'>): string =>
  orderSource === '直销' ? NO_PRICE_AUTH : TRANSFER_PRICE;

/** Returns whether the sending branch keeps the goods by lot. */
export const transferNeedsLot = (
  { itemCostMode }: Pick<GoodsRecord, 'itemCostMode'>,
  { outBranchNum }: Pick<TransferOutOrder, 'outBranchNum'>,
): boolean => isLotItem({ itemCostMode, branchNum: outBranchNum });

/** Returns a line of the transfer after a change. */
export const changeTransferLine = (
  { get }: Transfer,
  line: TransferOutLine,
  change: LineChange,
  goods?: GoodsRecord,
): Changed<TransferOutLine> => changeSent(line, change, { goods, isLotLine: transferNeedsLot(line, get().order) });

/**
 * Returns the lot with its transfer price for the receiving branch. If the price can't be read, shows the error and
 * returns undefined.
 */
export async function lotAtTransferPrice({ get }: Transfer, lot: LotRecord): Promise<LotRecord | undefined> {
  try {
    return await during($t({ defaultMessage: '获取批次价格' }), getLotTransferPrice(lot, get().order));
  } catch (error) {
    tellFailure(error);
  }
}

/**
 * Returns the line in the lot that the user chooses, at the price of the lot. Goods that aren't kept by lot need none.
 * Returns undefined without a lot that they need, or without its price.
 */
export async function inChosenLot(transfer: Transfer, line: TransferOutLine): Promise<TransferOutLine | undefined> {
  const { order } = transfer.get();
  if (!transferNeedsLot(line, order) || line.itemLotNumber) return line;
  const chosen = await selectLotItems(line, order.storehouseNum);
  const lot = chosen && (await lotAtTransferPrice(transfer, chosen));
  return lot && describedByLot(changeTransferLine(transfer, line, { lot }).line, lot);
}

export const newTransferLine = ({ get }: Transfer, goods: GoodsRecord): TransferOutLine =>
  createTransferLine(goods, getSession().setting, get().order.unitType);

/**
 * Stores the quantity of a stepper: adds the goods, changes their line or removes it. New goods are counted in the unit
 * of their lot. Without a lot that they need, no line is added.
 */
export async function changeTransferQty(
  transfer: Transfer,
  goods: GoodsRecord,
  line: TransferOutLine | undefined,
  useQty: number,
): Promise<void> {
  if (!useQty) return line && removeTransferLine(transfer, line);
  const held = line ?? (await inChosenLot(transfer, newTransferLine(transfer, goods)));
  if (!held) return;
  keepChange(changeTransferLine(transfer, held, { useQty }, goods), (changed) => saveTransferLine(transfer, changed));
}

/** Adds the current prices to lines that were scanned without one. Supermarkets get the price with every scan. */
export async function priceScannedLines(transfer: Transfer): Promise<void> {
  if (isSupermarket()) return;
  const waiting = transfer.get().order.details.filter((line) => !isPriced(line));
  if (!waiting.length) return;
  const { searchItems } = transferGoods(transfer.get().order);
  const itemNumString = [...new Set(waiting.map(({ itemNum }) => itemNum))].join(',');
  const search = searchItems(' ', 1, 1_000_000_000, { itemNumString });
  const found = await during($t({ defaultMessage: '请稍等' }), search);
  if (!found.length) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  const byNum = new Map(found.map((goods) => [goods.itemNum, goods]));
  const { setting } = getSession();
  // Reads the lines again, as the user may have changed them during the request.
  const details = transfer.get().order.details.map((line) => {
    const goods = isPriced(line) ? undefined : byNum.get(line.itemNum);
    return goods ? priced(line, goods, setting) : line;
  });
  changeTransfer(transfer, { details });
}

/** Returns the state of a saved transfer for its lists. */
export const transferState = ({ orderState, orderStateName }: TransferOutOrder): StateTag => {
  if (orderStateName === '作废') return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  return auditTag(orderState === 1);
};

/** Says how much of a transfer has arrived. */
export const arrivalText = ({ outOrderInState: state }: TransferOutOrder): string =>
  !state || state === '待处理' ? $t({ defaultMessage: '未调入' }) : inWords(state);
