import type { GoodsRecord } from '#/services/goods/records';
import { hasNetwork } from '#/services/http/network';
import { round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, isLine } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { getFatherItemByDetail, searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';

/** A kit and its parts, which are ordered together. */
export interface Kit {
  kit: RequestGoods;
  parts: RequestGoods[];
}

/**
 * Returns the parts of a kit as lines. The changed line comes first. Ordered parts that aren't offered any more, for
 * example because the centre has run out of them, come last.
 */
export function kitLines({ kit, parts }: Kit, line: RequestOrderLine, { details, policy }: Cart): RequestOrderLine[] {
  const { itemNum: parentItemNum } = kit;
  const priced = (each: RequestOrderLine) => atRequestPolicyPrice(each, policy, getSession().setting);
  // Ordered parts keep their prices as long as their quantities stay.
  const offered = parts.map((part) => details.find(isLine(part)) ?? priced(createRequestLine(part)));
  const isGone = (each: RequestOrderLine) =>
    each.parentItemNum === parentItemNum && !parts.some(({ itemNum }) => itemNum === each.itemNum);
  const others = [...offered, ...details.filter(isGone)].filter(({ itemNum }) => itemNum !== line.itemNum);
  const lines = line.itemNum === parentItemNum ? others : [priced(line), ...others];
  // Where the changed goods may exceed the stock of the centre, the other parts may as well.
  return lines.map((each) => ({
    ...each,
    parentItemNum,
    requestOverCenterInventoryQty: line.requestOverCenterInventoryQty || each.requestOverCenterInventoryQty,
  }));
}

const ASSEMBLED = 6;

/** Returns the ordered quantity of a line. For an assembled product it is the sum of its parts. */
export function orderedCount({ details }: Cart, line: RequestOrderLine): number {
  const isAssembled = getSession().setting.requestAssembleItem && line.itemType === ASSEMBLED;
  const parts = isAssembled ? details.filter(({ parentItemNum }) => parentItemNum === line.itemNum) : [];
  return round(sum(parts.map(({ count }) => count)), 3, 'halfUp') || line.count;
}

type Order = Pick<Cart, 'branchNum' | 'outBranchNum' | 'requestBatchId'>;
type Asked = Pick<GoodsRecord, 'itemNum' | 'posItemKits'>;

/** Returns the number of the kit, followed by those of its parts. */
const numbersOf = async ({ itemNum, posItemKits }: Asked): Promise<number[]> =>
  posItemKits?.length
    ? [itemNum, ...posItemKits.map(({ kitItemNum }) => kitItemNum)]
    : await getFatherItemByDetail(itemNum);

/**
 * Reads the kit of a product. If the kit's numbers can't be read, it calls `onUnsure` and returns nothing, and the
 * product is ordered alone.
 */
async function readKit(
  asked: Asked,
  { branchNum, outBranchNum, requestBatchId }: Order,
  onUnsure: () => void,
): Promise<Kit | undefined> {
  const [kitNum, ...partNums] = await numbersOf(asked).catch(() => {
    onUnsure();
    return [];
  });
  if (!kitNum || !partNums.length) return undefined;
  const { setting, preferences } = getSession();
  const place = { branchNum, centerBranchNum: outBranchNum };
  const [[kit], parts] = await Promise.all([
    searchRequestGoods('', 1, 1, {
      ...place,
      itemNumString: String(kitNum),
      filterItemTypeQuery: undefined,
      filterType: undefined,
      orderType: undefined,
    }),
    searchRequestGoods('', 1, 100_000, {
      ...place,
      itemNumString: partNums.join(','),
      requestBatchId,
      ...(!setting.requestCenterInvenoryIgnore && { filterInverytoryAmountZero: preferences.filterRequestNoStock }),
    }),
  ]);
  return kit && { kit, parts };
}

const known = new Map<string, Promise<Kit | undefined>>();
const found = new Map<string, Kit>();

/**
 * The key contains branches, batch and day, as stocks, limits and prices depend on them, and whether the user hides
 * goods without stock.
 */
function nameOf(itemNum: number, { branchNum, outBranchNum, requestBatchId }: Order): string {
  const { user, preferences } = getSession();
  const place = [user.bookCode, branchNum, outBranchNum, requestBatchId];
  return [...place, new Date().toDateString(), preferences.filterRequestNoStock, itemNum].join('/');
}

/** Returns the kit of the goods if it was read before. */
export const knownKit = (itemNum: number, order: Order): Kit | undefined => found.get(nameOf(itemNum, order));

/**
 * Returns the kit of the product, if it has one. The result is kept, except after a failure. Throws without a network,
 * even if the kit is known.
 */
export async function requestedKitOf(asked: Asked, order: Order): Promise<Kit | undefined> {
  if (!(await hasNetwork())) throw new Error($t({ defaultMessage: '网络连接异常' }));
  const { setting } = getSession();
  if (!setting.itemRequestByFatherItem && !setting.requestAssembleItem) return undefined;
  const name = nameOf(asked.itemNum, order);
  let kit = known.get(name);
  if (!kit) {
    kit = readKit(asked, order, () => known.delete(name));
    kit.then(
      (belongs) => belongs && found.set(name, belongs),
      () => known.delete(name),
    );
    known.set(name, kit);
  }
  return kit;
}
