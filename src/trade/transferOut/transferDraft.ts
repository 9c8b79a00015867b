import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { selectLotItems } from '#/components/picker/selectLotItems';
import { LICENSE_SUPERMARKET, NO_PRICE_AUTH } from '#/services/constants/appConstants';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { dispatch, getSession, stateOf, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { describedByLot, repriced, withLot, withUseQty } from '#/trade/transferOut/transferLines';
import { type TransferOutLine, type TransferOutOrder, transferOutSlice } from '#/trade/transferOut/transferOut';
import { getLotTransferPrice, searchItems } from '#/trade/transferOut/transferOutService';
import { createOrderItem, formatItemPrice } from '#/trade/transferOut/transferPrices';

const { setState, setItem, removeItem, clearItems, clear } = transferOutSlice.actions;

export const transferDraft = (): TransferOutOrder => stateOf(transferOutSlice).order;
export const useTransferDraft = (): TransferOutOrder => useStateOf(transferOutSlice, ({ order }) => order);

export const keepTransfer = (order: TransferOutOrder): void => void dispatch(setState({ order }));
export const clearTransfer = (): void => void dispatch(clear());
export const clearTransferLines = (): void => void dispatch(clearItems());
export const removeTransferLine = (line: TransferOutLine): void => void dispatch(removeItem(line));

/** Puts the line into the draft, at its rounded price. */
export function saveTransferLine(line: TransferOutLine): TransferOutLine {
  const priced = formatItemPrice(line, getSession().setting);
  dispatch(setItem(priced));
  return priced;
}

export const isSupermarket = (): boolean => getSession().user.branchProduct === LICENSE_SUPERMARKET;

/** Who may see the prices of a transfer. Those of direct sales are nobody's business. */
export const TRANSFER_PRICE = '配送价查看';
export const priceAuthority = ({ orderSource }: Pick<TransferOutOrder, 'orderSource'>): string =>
  orderSource === '直销' ? NO_PRICE_AUTH : TRANSFER_PRICE;

/** Whether the sending branch keeps the goods by lot. */
export const needsLot = ({ itemCostMode }: Pick<GoodsRecord, 'itemCostMode'>, order = transferDraft()): boolean =>
  isLotItem({ itemCostMode, branchNum: order.outBranchNum });

/** The line with a lot at what it costs the receiving branch. */
export async function priceByLot(line: TransferOutLine, lot: LotRecord): Promise<[TransferOutLine, LotRecord]> {
  const toast = Toast.loading($t({ defaultMessage: '获取批次价格' }), 0, undefined, true);
  try {
    const priced = await getLotTransferPrice(lot, transferDraft());
    return [withLot(line, priced), priced];
  } finally {
    removeOverlay(toast);
  }
}

/** Adds a new line with its quantity. Goods that are kept by lot ask for one first, and come to nothing without. */
export async function addTransferLine(line: TransferOutLine): Promise<TransferOutLine | undefined> {
  if (!needsLot(line) || line.itemLotNumber) return saveTransferLine(line);
  const lot = await selectLotItems(line.itemNum, transferDraft().storehouseNum);
  if (!lot) return undefined;
  const [taken, priced] = await priceByLot(line, lot);
  return saveTransferLine(describedByLot(taken, priced));
}

export const newTransferLine = (goods: GoodsRecord): TransferOutLine => {
  return createOrderItem(goods, getSession().setting, transferDraft().unitType);
};

/** What a stepper does: adds the goods, changes its line, or takes it out. */
export function changeTransferQty(goods: GoodsRecord, line: TransferOutLine | undefined, itemUseQty: number): void {
  if (itemUseQty > 0) {
    const counted = withUseQty(line ?? newTransferLine(goods), itemUseQty, needsLot(goods));
    if (line) saveTransferLine(counted);
    else void addTransferLine(counted);
  } else if (line) removeTransferLine(line);
}

/** Gives every line of the draft its price of today. */
export async function refreshTransferPrices(): Promise<void> {
  const asked = transferDraft().details.map(({ itemNum }) => itemNum);
  const found = await searchItems(' ', 1, 1_000_000_000, { itemNumString: [...new Set(asked)].join(',') });
  if (!found.length) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  const byNum = new Map(found.map((goods) => [goods.itemNum, goods]));
  // The draft as it is by now: somebody may have gone on working.
  const order = transferDraft();
  const { setting } = getSession();
  const details = order.details.map((line) => {
    const goods = byNum.get(line.itemNum);
    return goods ? repriced(line, goods, setting, order.unitType) : line;
  });
  keepTransfer({ ...order, details });
}
