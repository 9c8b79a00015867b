import dayjs from 'dayjs';
import { isGone, once } from '#/documents/takeOnce';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { formatOrderDetailNum, nextDetailNum } from '#/services/documents/lineNumber';
import { type GoodsQuery, getGoods } from '#/services/goods/goodsService';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { packUnit } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { product } from '#/services/numbers/round';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { getUserInfo } from '#/services/session/userInfo';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import type { CostPrice } from '#/trade/production/assembly/kitMoney';

export const ASSEMBLE_EDIT = '组合拆分编辑';
export const ASSEMBLE_AUDIT = '组合拆分审核';
export const ASSEMBLE_DELETE = '组合拆分删除';

const orders = backOffice('/vireon-center/v2/inventory/assembleSplit', 'content');

const EXTRA_FIELDS = [
  'itemCostPrice',
  'itemInventoryQty',
  'itemInventoryCostPrice',
  'posItemKits',
  'posImageDTOS',
  'itemBranchSalePrice',
];

/** Returns goods with their costs, sales prices and parts. */
export const getAssembleSplitGoods = (query: Parameters<typeof getGoods>[0]): Promise<GoodsRecord[]> =>
  getGoods(
    {
      queryKit: true,
      queryInventory: true,
      queryBranchSalePrice: true,
      queryItemImage: true,
      taskType: '组合拆分',
      ...query,
    } satisfies GoodsQuery,
    EXTRA_FIELDS,
  );

/** Whether the goods are counted in their assist unit. */
export const countsAssisted = (
  { itemAssistUnit }: Pick<GoodsRecord, 'itemAssistUnit'>,
  { enableAssistUnit, enableAssistQty }: Pick<Setting, 'enableAssistUnit' | 'enableAssistQty'>,
): boolean => enableAssistUnit && enableAssistQty && !!itemAssistUnit;

export const stockPrice = (goods: GoodsRecord, lot?: LotRecord): number =>
  lot?.lotCostPrice ?? goods.itemInventoryCostPrice ?? goods.itemCostPrice ?? 0;

interface NewLine {
  item: GoodsRecord;
  lotItem?: LotRecord;
  /** The quantity in the use unit. */
  defaultAmount?: number;
  /** Whether goods without a lot get one named after the day. */
  autoLotNumber?: boolean;
}

export function createAssembleSplitLine({
  item,
  lotItem,
  defaultAmount = 0,
  autoLotNumber,
}: NewLine): AssembleSplitLine {
  const itemPrice = stockPrice(item, lotItem);
  const unit = packUnit(item, countsAssisted(item, getSession().setting) ? 'Assist' : undefined);
  return {
    orderDetailNum: nextDetailNum(),
    itemNum: item.itemNum,
    itemCode: item.itemCode,
    itemName: item.itemName,
    itemCostMode: item.itemCostMode,
    itemBarcodes: item.itemBarcode,
    itemLotNumber: lotItem?.lotNumber ?? (autoLotNumber ? dayjs().format('YYYYMMDD') : undefined),
    itemUnit: item.itemUnit,
    itemQty: product(defaultAmount, unit.itemUseRate),
    itemPrice,
    ...unit,
    itemUseQty: defaultAmount,
    itemUsePrice: product(itemPrice, unit.itemUseRate),
    itemAssistUnit: item.itemAssistUnit,
    itemSalePrice: item.itemBranchSalePrice ?? item.itemRegularPrice ?? 0,
    itemInventoryQty: (lotItem ? lotItem.lotAmount : item.itemInventoryQty) ?? 0,
  };
}

interface AssembleSplitQuery extends Paging {
  orderFid: string;
  branchNum: number;
  dateFrom: string;
  dateTo: string;
  /** Absent for all. */
  orderState?: number;
}
export type ListedAssembleSplit = Pick<
  AssembleSplitOrder,
  | 'orderFid'
  | 'orderState'
  | 'assembleSplitType'
  | 'storehouseName'
  | 'orderCreator'
  | 'orderCreateTime'
  | 'orderAuditor'
  | 'orderAuditTime'
>;
export const getAssembleSplitOrders = orders.getList<ListedAssembleSplit, AssembleSplitQuery>('/find');
/** Returns recent orders that look like a new one, to find it after a lost reply. */
export async function findAssembleSplitsLike(order: AssembleSplitOrder, at?: number): Promise<ListedAssembleSplit[]> {
  const { dateFrom, dateTo } = timesAround(at);
  const day = (time: string) => time.slice(0, 10);
  const found = await getAssembleSplitOrders({
    dateFrom: day(dateFrom),
    dateTo: day(dateTo),
    ...paging(1, MOST_A_DAY),
    orderFid: '',
    branchNum: order.branchNum,
  });
  return found.filter((each) => each.assembleSplitType === order.assembleSplitType);
}

export const getAssembleSplitOrder = orders.get<AssembleSplitOrder, string>((orderFid) => `/read/${orderFid}`, {
  defaults: { details: [] },
});

const sent = (order: AssembleSplitOrder) => ({
  ...order,
  assembleSplitAssistAmount:
    order.assembleSplitAssistAmount || order.assembleSplitAssistUnit ? order.assembleSplitUseAmount : 0,
  details: order.details.map((line) => ({
    ...line,
    orderDetailNum: formatOrderDetailNum(line.orderDetailNum),
    itemAssistQty: line.itemUseUnit === line.itemAssistUnit ? line.itemUseQty : 0,
  })),
});

type Sent = ReturnType<typeof sent>;
interface Signed {
  audit: boolean;
  user: ReturnType<typeof getUserInfo>;
}
const right = toSave(ASSEMBLE_EDIT, ASSEMBLE_AUDIT);
const saveOne = orders.post<unknown, Sent & Signed>('/saveOrUpdate', { right });
export const saveAssembleSplitOrder = (order: AssembleSplitOrder, audit: boolean) =>
  saveOne({ ...sent(order), audit, user: getUserInfo(getSession().user) });
const saveMany = orders.post<unknown, { assembleSplits: Sent[] } & Signed>('/saveOrUpdateList', { right });
export const saveOrders = (list: AssembleSplitOrder[], audit: boolean) =>
  saveMany({ assembleSplits: list.map(sent), audit, user: getUserInfo(getSession().user) });
export const deleteAssembleSplitOrder = once(
  orders.post<void, { orderFid: string }>('/delete', { right: ASSEMBLE_DELETE }),
  isGone(({ orderFid }) => getAssembleSplitOrder(orderFid)),
);

interface CostQuery {
  storehouseNum: number;
  branchNum: number;
  details: { itemNum: number; inventoryLnDetailLotNumber?: string }[];
}
export const getCostPrice = orders.postList<CostPrice, CostQuery>('/calculateCost');
