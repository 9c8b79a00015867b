import { askEach } from '#/services/http/askEach';
import { backOffice } from '#/services/http/calls';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { goodsName, requestedQty } from '#/trade/requisition/requestLine';
import {
  getRequisitionLines,
  type ListedRequisition,
  type SavedRequestLine,
} from '#/trade/requisition/requestOrderService';
import { centreOf } from '#/trade/requisition/requisition';

/** One order's quantity of a product that another order of the same shop contains as well. */
export interface DuplicateGoodsLine {
  requestOrderFid: string;
  itemNum: number;
  itemName: string;
  itemUseQty: number;
  itemUseUnit: string;
  /** The quantity in base units. */
  itemQty: number;
  /** True when the line stays in its order. */
  requestFlag: boolean;
}

/** The repeated goods of one shop. */
export interface DuplicateGoodsGroup {
  branchNum: number;
  branchName: string;
  requestBatchName?: string;
  outBranchCode?: string;
  outBranchName?: string;
  details: DuplicateGoodsLine[];
}

/** A quantity without a unit is in base units. */
type OrderedGoods = Omit<DuplicateGoodsLine, 'requestFlag' | 'itemName' | 'itemUseUnit'> & { itemUseUnit?: string };

/** Returns the quantity of each product in an order. Lines in different units are added in base units. */
export const orderedGoods = (requestOrderFid: string, lines: readonly SavedRequestLine[]): OrderedGoods[] =>
  Array.from(
    groupBy(lines, ({ itemNum }) => itemNum),
    ([itemNum, same]) => {
      const { itemUseUnit } = same[0]!;
      const itemQty = sum(same.map(({ itemUseQty: count, itemUseRate }) => requestedQty({ count, itemUseRate })));
      const counted = same.every((line) => line.itemUseUnit === itemUseUnit)
        ? { itemUseQty: sum(same.map(({ itemUseQty }) => itemUseQty)), itemUseUnit }
        : { itemUseQty: itemQty };
      return { requestOrderFid, itemNum, itemQty, ...counted };
    },
  );

type Chosen = Pick<DuplicateGoodsLine, 'requestOrderFid' | 'itemNum' | 'requestFlag'>;

const isSame = (one: Chosen, other: Chosen): boolean =>
  one.requestOrderFid === other.requestOrderFid && one.itemNum === other.itemNum;

/** Keeps or removes a line. The last remaining line of a product can't be removed. */
export function withChoice<Line extends Chosen>(details: readonly Line[], line: Line, requestFlag: boolean): Line[] {
  const hasOther = details.some((each) => each.itemNum === line.itemNum && !isSame(each, line) && each.requestFlag);
  if (!requestFlag && !hasOther) return [...details];
  return details.map((each) => (isSame(each, line) ? { ...each, requestFlag } : each));
}

/** Returns the goods that several orders contain. At first only the largest quantity of each is kept. */
export function repeatedLines(lines: readonly OrderedGoods[]): (OrderedGoods & { requestFlag: boolean })[] {
  return [...groupBy(lines, ({ itemNum }) => itemNum).values()]
    .filter((same) => same.length > 1)
    .flatMap((same) => {
      const largest = same.reduce((one, other) => (other.itemQty > one.itemQty ? other : one));
      return same.map((line) => ({ ...line, requestFlag: line === largest }));
    });
}

/** Reads the orders of one shop and returns their repeated goods. */
export async function findRepeated(orders: readonly ListedRequisition[]): Promise<DuplicateGoodsGroup | undefined> {
  const lines = await askEach(orders, async ({ orderFid }) =>
    orderedGoods(orderFid, await getRequisitionLines(orderFid)),
  );
  const repeated = repeatedLines(lines.flat());
  const [first] = orders;
  if (!first || !repeated.length) return undefined;
  const { branchNum, branchName, outBranchNum: centerBranchNum, requestBatchName } = first;
  const offered = await offeredGoods(repeated, {
    branchNum,
    centerBranchNum,
    queryAll: true,
    filterType: undefined,
    filterItemTypeQuery: undefined,
  });
  const centre = centreOf(first);
  return {
    branchNum,
    branchName,
    requestBatchName,
    outBranchCode: centre?.branchCode,
    outBranchName: centre?.branchName,
    details: repeated.map((line) => {
      const goods = offered.get(line.itemNum);
      const itemUseUnit = line.itemUseUnit ?? goods?.itemUnit ?? '';
      return { ...line, itemName: goodsName(line.itemNum, goods), itemUseUnit };
    }),
  };
}

const calls = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

/** Audits several orders of a shop, after removing `removedDetails` from them. */
export const confirmOrders = calls.postList<
  string,
  { orderFids: string[]; operator: string; removedDetails: Pick<DuplicateGoodsLine, 'requestOrderFid' | 'itemNum'>[] }
>('/batchAudit');
/** Merges several orders into one. Returns the numbers of the merged orders. */
export const mergeRequisitions = calls.postList<string, { orderFids: string[]; operator: string }>('/merge');
