import { alike, holdsSent } from '#/documents/alike';
import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { centerLock, type Opening } from '#/documents/openDocument';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { goodsNamed } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import type { GoodsRecord } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type PriceAdjustState,
  type SupplierAdjustmentLine,
  type SupplierAdjustmentOrder,
  supplierPriceAdjustSlice,
} from '#/trade/purchase/priceAdjustment/priceAdjust';
import {
  adjustedGoodsScope,
  findAdjustmentsLike,
  getSupplierAdjustment,
  type ListedAdjustment,
  saveSupplierAdjustment,
  searchGoodsToAdjust,
} from '#/trade/purchase/priceAdjustment/priceAdjustService';
import { createSupplierAdjustmentLine, withPriceOfToday } from '#/trade/purchase/priceAdjustment/priceLines';

export const PRICE_EDIT = '供应商商品调价编辑';
export const PRICE_AUDIT = '供应商商品调价审核';

const PICTURES = 'supplier_adjustment_image';
const PENDING = 1;
export const isSupplierAdjustmentPending = ({ orderState }: Pick<SupplierAdjustmentOrder, 'orderState'>): boolean =>
  orderState === PENDING;

/** Returns whether the user may change the order. */
export const mayEditPrices = (order: Pick<SupplierAdjustmentOrder, 'orderState'>): boolean =>
  isSupplierAdjustmentPending(order) && may(PRICE_EDIT);

/** A price adjustment that the user works on: the unfinished one or a saved one. */
export type PriceAdjustment = DocumentStore<PriceAdjustState>;

const { setItem, removeItem } = supplierPriceAdjustSlice.actions;
export const {
  useDocument: usePriceAdjustment,
  useOrder: usePriceOrder,
  changeOrder: changePriceOrder,
  saveLine: savePriceLine,
  removeLine: removePriceLine,
} = documentHandle(supplierPriceAdjustSlice, {
  set: setItem,
  remove: ({ orderDetailNum }: SupplierAdjustmentLine) => removeItem(orderDetailNum),
});

/** Returns the existing line of the goods, or a new one. */
export const priceLineOf = ({ get }: PriceAdjustment, goods: GoodsRecord): SupplierAdjustmentLine =>
  get().order.supplierAdjustmentDetails.find(({ itemNum }) => itemNum === goods.itemNum) ??
  createSupplierAdjustmentLine(goods);

const withPricesOfToday: DocumentCheck<PriceAdjustState> = async ({ order }) => {
  const { supplierAdjustmentDetails: lines } = order;
  const itemNumString = lines.map(({ itemNum }) => itemNum).join(',');
  const scope = { ...adjustedGoodsScope(order), itemNumString };
  const goods = lines.length ? await searchGoodsToAdjust('', 1, lines.length, scope) : [];
  const supplierAdjustmentDetails = lines.map((line) =>
    withPriceOfToday(
      line,
      goods.find(({ itemNum }) => itemNum === line.itemNum),
    ),
  );
  return { doc: { order: { ...order, supplierAdjustmentDetails } }, next: 'goOn' };
};

/** Returns the date, branches and prices by which a save with a lost reply is recognised. */
const contentsOf = ({
  appliedBranchs,
  supplierAdjustmentEffectiveDate,
  supplierAdjustmentDetails,
}: SupplierAdjustmentOrder) => ({
  from: supplierAdjustmentEffectiveDate?.slice(0, 10),
  // A stored order without branches may have been sent with all of them.
  branches: appliedBranchs?.length ? appliedBranchs.map(({ branchNum }) => branchNum) : undefined,
  prices: (supplierAdjustmentDetails ?? []).map(
    ({ itemNum, adjustmentDetailCostPrice: price }) => `${itemNum}:${round(price, 4)}`,
  ),
});

/** Returns the effective date and the changed prices per base unit, for the question before a save. */
function newPrices({ order }: PriceAdjustState): Booked {
  const lines = order.supplierAdjustmentDetails.filter(
    (line) => line.adjustmentDetailCostPrice !== line.adjustmentDetailOriCostPrice,
  );
  const free = lines.filter(({ adjustmentDetailCostPrice }) => !adjustmentDetailCostPrice);
  return {
    facts: [
      [$t({ defaultMessage: '生效日期：' }), order.supplierAdjustmentEffectiveDate.slice(0, 10)],
      ...lines.map(({ itemName, itemUnit, adjustmentDetailOriCostPrice: before, adjustmentDetailCostPrice: after }) =>
        perUnit(`${itemName}：¥${unitPriceText(before)} → ¥${unitPriceText(after)}`, itemUnit),
      ),
    ],
    warnings: [free.length > 0 && $t({ defaultMessage: '单价为0：{goods}' }, { goods: goodsNamed(free) })],
  };
}

/** How a price adjustment is saved. It has no request id: after a lost reply it is found by its contents. */
export const priceAdjustKind: SavedKind<PriceAdjustState, { orderFid: string }> = {
  number: inOrder('orderFid'),
  apart: inOrder('images'),
  checks: [
    withPricesOfToday,
    pricesFit(
      [PRICE_EDIT, PRICE_AUDIT],
      ({ order }) => order.supplierAdjustmentDetails,
      (line) => line.adjustmentDetailCostPrice,
    ),
    asksFirst(
      () => $t({ defaultMessage: '供应商调价单' }),
      newPrices,
      (audit) => (audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' })),
    ),
  ],
  send: ({ order }, { audit }) => saveSupplierAdjustment(order, audit),
  numberIn: ({ orderFid }) => orderFid,
  read: ({ order }) => readAdjustment(order.orderFid),
  isAudited: async ({ order }) => !isSupplierAdjustmentPending(await getSupplierAdjustment(order.orderFid)),
  find: async ({ order }, at) =>
    alike(
      await findAdjustmentsLike(order, at),
      'orderFid',
      async ({ orderFid }) => holdsSent(contentsOf(await getSupplierAdjustment(orderFid)), contentsOf(order)),
      'orderCreator',
    ),
  follow: (orderFid, { order: { images, branchNum, supplierNum } }) =>
    updateImages(PICTURES, orderFid, images, { branchNum, supplierNum }),
};

async function readAdjustment(orderFid: string): Promise<PriceAdjustState> {
  const [order, images] = await Promise.all([getSupplierAdjustment(orderFid), getImages(PICTURES, orderFid)]);
  const { appliedBranchs, supplierAdjustmentDetails } = order;
  return {
    order: {
      ...order,
      appliedBranchs: appliedBranchs ?? [],
      supplierAdjustmentDetails: supplierAdjustmentDetails ?? [],
      images,
    },
  };
}

export const priceAdjustOpening = (row: ListedAdjustment): Opening<PriceAdjustState> => ({
  slice: supplierPriceAdjustSlice,
  key: row.orderFid,
  read: () => readAdjustment(row.orderFid),
  lock: centerLock('供应商调价单', row.orderFid),
  isEditable: ({ order }) => isSupplierAdjustmentPending(order),
  wasEditable: isSupplierAdjustmentPending(row),
});
