import { rateOf } from '#/services/goods/units';
import { askEach } from '#/services/http/askEach';
import { backOffice } from '#/services/http/calls';
import { product, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import {
  getRequisitionLines,
  type ListedRequisition,
  type SavedRequestLine,
} from '#/trade/requisition/requestOrderService';
import { centreOf } from '#/trade/requisition/requisition';

/** What an order has of a product that another order of the same shop has, too. */
export interface DuplicateGoodsLine {
  requestOrderFid: string;
  itemNum: number;
  itemName: string;
  itemUseQty: number;
  itemUseUnit: string;
  /** `itemUseQty` in base units. */
  itemQty: number;
  /** Whether the line stands. */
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

type OrderedGoods = Omit<DuplicateGoodsLine, 'requestFlag'>;

/** What an order has of each product. Lines of one product in different units are counted in the base unit. */
export const orderedGoods = (requestOrderFid: string, lines: readonly SavedRequestLine[]): OrderedGoods[] =>
  Array.from(
    groupBy(lines, ({ itemNum }) => itemNum),
    ([itemNum, same]) => {
      const { itemName, itemUnit, itemUseUnit } = same[0]!;
      const itemQty = sum(same.map((line) => product(line.itemUseQty, rateOf(line))));
      const counted = same.every((line) => line.itemUseUnit === itemUseUnit)
        ? { itemUseQty: sum(same.map(({ itemUseQty }) => itemUseQty)), itemUseUnit }
        : { itemUseQty: itemQty, itemUseUnit: itemUnit };
      return { requestOrderFid, itemNum, itemName, itemQty, ...counted };
    },
  );

const isSame = (one: DuplicateGoodsLine, other: DuplicateGoodsLine): boolean =>
  one.requestOrderFid === other.requestOrderFid && one.itemNum === other.itemNum;

/** Of each product one line stands at least: without another one the last can't be taken out. */
export function withChoice(details: readonly DuplicateGoodsLine[], line: DuplicateGoodsLine, requestFlag: boolean) {
  const hasOther = details.some((each) => each.itemNum === line.itemNum && !isSame(each, line) && each.requestFlag);
  if (!requestFlag && !hasOther) return [...details];
  return details.map((each) => (isSame(each, line) ? { ...each, requestFlag } : each));
}

/** The goods that more than one of the orders has. The largest quantity of each stands at first. */
export function repeatedLines(lines: readonly OrderedGoods[]): DuplicateGoodsLine[] {
  return [...groupBy(lines, ({ itemNum }) => itemNum).values()]
    .filter((same) => same.length > 1)
    .flatMap((same) => {
      const largest = same.reduce((one, other) => (other.itemQty > one.itemQty ? other : one));
      return same.map((line) => ({ ...line, requestFlag: line === largest }));
    });
}

/** The repeated goods of orders that belong to one shop. */
export async function findRepeated(orders: readonly ListedRequisition[]): Promise<DuplicateGoodsGroup | undefined> {
  const lines = await askEach(orders, async ({ orderFid }) =>
    orderedGoods(orderFid, await getRequisitionLines(orderFid)),
  );
  const details = repeatedLines(lines.flat());
  const [first] = orders;
  if (!first || !details.length) return undefined;
  const { branchNum, branchName, requestBatchName } = first;
  const centre = centreOf(first);
  return {
    branchNum,
    branchName,
    requestBatchName,
    outBranchCode: centre?.branchCode,
    outBranchName: centre?.branchName,
    details,
  };
}

const calls = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

/** Audits several orders of a shop. Lines that don't stand are taken out of theirs first. */
export const confirmOrders = calls.postList<
  string,
  { orderFids: string[]; operator: string; removedDetails: Pick<DuplicateGoodsLine, 'requestOrderFid' | 'itemNum'>[] }
>('/batchAudit');
/** Makes one order of several. Answers the numbers of those that went into it. */
export const mergeRequisitions = calls.postList<string, { orderFids: string[]; operator: string }>('/merge');
