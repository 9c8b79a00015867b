import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import type { Field } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { type Opening, useDocument } from '#/documents/openDocument';
import { holdSameGoods } from '#/documents/sameGoods';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { stockOf, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import { lineKey } from '#/services/documents/lineKey';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, KitMember, LotRecord, OrderLine } from '#/services/goods/records';
import { product, quotient, round } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type AssembleSplitLine,
  type AssembleSplitOrder,
  type AssembleSplitState,
  assembleSplitSlice,
} from '#/trade/production/assembly/assembleSplit';
import {
  ASSEMBLE_EDIT,
  createAssembleSplitLine,
  findAssembleSplitsLike,
  getAssembleSplitGoods,
  getAssembleSplitOrder,
  saveAssembleSplitOrder,
  saveOrders,
} from '#/trade/production/assembly/assembleSplitService';
import { isBalanced, kitMoney, partsFollow, reckon } from '#/trade/production/assembly/kitMoney';

export const STOCK_RIGHT = '库存查询';

/** Kits that are being assembled or split: the new ones or a saved one. */
export type Assembly = DocumentStore<AssembleSplitState>;

export const useAssembly = (): Assembly => useDocument(assembleSplitSlice);
export const useAssemblyOrders = (assembly: Assembly): AssembleSplitOrder[] =>
  useDocumentState(assembly, ({ orders }) => orders);

/** Whether the user may change the order. */
export const useIsAssembleSplitEditable = (order: AssembleSplitOrder | undefined): boolean =>
  useMay(ASSEMBLE_EDIT) && order?.orderState === 1;

/** Changes one of the orders. */
export const changeOrder = (
  assembly: Assembly,
  index: number,
  change: (order: AssembleSplitOrder) => AssembleSplitOrder,
): void => {
  const state = assembly.get();
  assembly.set({ ...state, orders: state.orders.map((order, at) => (at === index ? change(order) : order)) });
};

/** Replaces a line by its edited version. Where parts can be left out, a line without a quantity is removed. */
export const putLine =
  (line: AssembleSplitLine, edited: AssembleSplitLine) =>
  (order: AssembleSplitOrder): AssembleSplitOrder => {
    const goes = getSession().setting.canChangeSpiltDetail && !(edited.itemUseQty > 0);
    const isSame = ({ orderDetailNum, itemNum }: AssembleSplitLine) =>
      orderDetailNum === line.orderDetailNum && itemNum === line.itemNum;
    return {
      ...order,
      details: order.details.flatMap((each) => (isSame(each) ? (goes ? [] : [edited]) : [each])),
    };
  };

/** Returns the changes that follow from a new quantity of a kit or a part. */
export const changeAssembled = (line: AssembleSplitLine, useQty: number): Changed<AssembleSplitLine> =>
  changeLine(line, { useQty }, { kind: 'assembly' });

/** Adds a part at the start of the list if it is new. A saved split has each product once, whatever its lot. */
export const addGoods =
  (goods: GoodsRecord, lotItem?: LotRecord) =>
  (order: AssembleSplitOrder): AssembleSplitOrder => {
    const isSplit = order.assembleSplitType === '拆分';
    const needsLot = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: order.branchNum });
    const line = createAssembleSplitLine({
      item: goods,
      lotItem,
      defaultAmount: 1,
      autoLotNumber: isSplit && needsLot,
    });
    const keyOf = (each: OrderLine) => (isSplit && order.orderFid ? String(each.itemNum) : lineKey(each));
    const isThere = order.details.some((each) => keyOf(each) === keyOf(line));
    return isThere ? order : { ...order, details: [line, ...order.details] };
  };

/** Returns the kit as a line, for the editor. */
export const kitAsLine = ({ assembleSplitPrice: itemPrice = 0, ...order }: AssembleSplitOrder): AssembleSplitLine => ({
  itemNum: order.itemNum,
  itemCode: '',
  itemName: order.itemName,
  itemCostMode: order.itemCostMode,
  itemUnit: order.itemUnit,
  itemQty: order.assembleSplitAmount,
  itemPrice,
  itemUseUnit: order.assembleSplitUseUnit,
  itemUseRate: order.assembleSplitUseRate,
  itemUseQty: order.assembleSplitUseAmount,
  itemUsePrice: round(product(itemPrice, order.assembleSplitUseRate), 2),
  itemLotNumber: order.assembleSplitLotNumber,
  itemInventoryQty: order.itemInventoryQty ?? 0,
  itemSalePrice: 0,
});

/** Returns the order with the edited kit. The quantities of the parts follow the number of kits. */
export const kitFromLine =
  (line: AssembleSplitLine) =>
  (order: AssembleSplitOrder): AssembleSplitOrder => {
    const changed = {
      ...order,
      assembleSplitLotNumber: line.itemLotNumber,
      assembleSplitAmount: line.itemQty,
      assembleSplitUseUnit: line.itemUseUnit,
      assembleSplitUseRate: line.itemUseRate,
      assembleSplitUseAmount: line.itemUseQty,
      assembleSplitPrice: line.itemPrice,
    };
    return partsFollow(changed, order);
  };

/**
 * Returns the price per unit of a line with `quantity` units. `price` is used unless an audited order has the money.
 */
export const assemblyPrice = (
  line: AssembleSplitLine,
  { orderState }: AssembleSplitOrder,
  price: number,
  quantity: number,
): number => (orderState !== 1 && line.itemMoney && quantity ? quotient(line.itemMoney, quantity) : price);

/** Returns the stock in the unit of the line. */
export const assembleSplitStock = ({ itemInventoryQty, itemUseRate }: AssembleSplitLine): number =>
  itemInventoryQty ? round(quotient(itemInventoryQty, itemUseRate || 1), 4) : 0;

/** Returns a message with the first product that needs a lot but has none. */
function lotProblem({ assembleSplitType, branchNum, details, ...kit }: AssembleSplitOrder): string | undefined {
  const needsOne = ({ itemCostMode }: Pick<GoodsRecord, 'itemCostMode'>) => isLotItem({ itemCostMode, branchNum });
  const line = details.find((each) => needsOne(each) && !each.itemLotNumber);
  const itemName = needsOne(kit) && !kit.assembleSplitLotNumber ? kit.itemName : line?.itemName;
  if (!itemName) return undefined;
  return assembleSplitType === '拆分'
    ? $t({ defaultMessage: '请确认填写{itemName}批次' }, { itemName })
    : $t({ defaultMessage: '{itemName}批次为空，请选择' }, { itemName });
}

/**
 * Checks that every order has kits, that goods kept by lot have a lot, and that kit and parts have the same value.
 * Recalculated values are shown before the save.
 */
const isSound: DocumentCheck<AssembleSplitState> = async (state) => {
  for (const order of state.orders) {
    if (!(order.assembleSplitAmount > 0)) return $t({ defaultMessage: '请填写正确数量' });
    const problem = lotProblem(order);
    if (problem) return problem;
    if (!isBalanced(order)) {
      const { itemName } = order;
      const reckons = await confirm(
        $t({ defaultMessage: '{itemName}金额与明细金额不一致, 是否重新计算' }, { itemName }),
      );
      return reckons && { doc: { ...state, orders: state.orders.map(reckon) }, next: 'stop' };
    }
  }
  return true;
};

/** Returns the kits to confirm, with warnings if parts are missing for an assembly, or kits for a split. */
async function assembledGoods({ orders }: AssembleSplitState): Promise<Booked> {
  const kits = orders.map((order) => ({ ...kitAsLine(order), itemMoney: kitMoney(order) }));
  const leaving = orders.flatMap((order) => (order.assembleSplitType === '组合' ? order.details : kitAsLine(order)));
  const [first] = orders;
  const stock = first ? await stockOf(first, leaving) : [];
  return { lines: kits, seesMoney: true, warnings: unusualIn(leaving, { stock, isPriced: true }) };
}

const number: Field<AssembleSplitState, string> = {
  get: ({ orders }) => orders[0]?.orderFid,
  set: (state, orderFid = '') => ({ ...state, orders: state.orders.map((order) => ({ ...order, orderFid })) }),
};

/** How kits are saved. Requests have no id and replies no order numbers, so lost orders are found by their goods. */
export const assemblyKind: SavedKind<AssembleSplitState, unknown> = {
  number,
  checks: [
    isSound,
    asksFirst(
      () => $t({ defaultMessage: '单据' }),
      assembledGoods,
      () => $t({ defaultMessage: '提示' }),
    ),
  ],
  send: ({ orders }, { audit }) => {
    const [saved] = orders;
    return saved?.orderFid ? saveAssembleSplitOrder(saved, audit) : saveOrders(orders, audit);
  },
  pieces: ({ orders }) => orders.length,
  async find({ orders }, at) {
    const isAmong = async ({ orderFid }: { orderFid: string }) => {
      const saved = await getAssembleSplitOrder(orderFid);
      return orders.some(({ itemNum, details }) => itemNum === saved.itemNum && holdSameGoods(saved.details, details));
    };
    return alike(await findAssembleSplitsLike(orders[0]!, at), 'orderFid', isAmong, 'orderCreator');
  },
  isAudited: async ({ orders }) => (await getAssembleSplitOrder(orders[0]!.orderFid)).orderState !== 1,
};

/** Returns the members of a kit as an order stores and sends them, without their product records. */
export const kitMembersOf = ({ posItemKits }: GoodsRecord): KitMember[] | undefined =>
  posItemKits?.length ? posItemKits.map(({ posItem: _, ...member }) => member) : undefined;

export const assemblyOpening = ({ orderFid }: Pick<AssembleSplitOrder, 'orderFid'>): Opening<AssembleSplitState> => ({
  slice: assembleSplitSlice,
  key: orderFid,
  read: async () => {
    const order = await getAssembleSplitOrder(orderFid);
    const { itemNum, branchNum, storehouseNum } = order;
    const [goods] = await getAssembleSplitGoods({ itemNumString: String(itemNum), branchNum, storehouseNum });
    const posItemKits = goods && kitMembersOf(goods);
    return { orders: [{ ...order, ...(posItemKits && { posItemKits }) }] };
  },
  isEditable: ({ orders }) => orders[0]?.orderState === 1,
});
