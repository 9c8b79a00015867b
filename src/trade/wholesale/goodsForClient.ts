import type { Booked } from '#/documents/auditQuestion';
import { type Known, readSoon, stockOf, unusualIn } from '#/documents/unusual';
import { getLotPrice } from '#/services/goods/goodsService';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Deal = Pick<WholesaleOrder, 'branchNum' | 'storehouseNum' | 'clientFid' | 'attempt'>;

/** Returns the cost of each line, for users who may see it. */
async function costsOf({ branchNum, storehouseNum, clientFid }: Deal, lines: readonly WholesaleLine[]) {
  if (!lines.length || !may('商品档案进货价格查看')) return new Map<WholesaleLine, number | undefined>();
  const itemPriceDTOs = lines.map(({ itemNum, itemLotNumber }) => ({
    itemNum,
    itemLotNumber: itemLotNumber || undefined,
  }));
  const found = await readSoon(getLotPrice({ itemPriceDTOs, branchNum, storehouseNum, clientFid }));
  // The reply has no numbers of goods, only one price per line in the same order.
  const isWhole = found.length === lines.length;
  return new Map(lines.map((line, place) => [line, isWhole ? found[place]?.itemCostPrice : undefined]));
}

interface About extends Pick<Known<WholesaleLine>, 'days'> {
  seesMoney: boolean;
  /** Reads the stock of the goods, if it isn't that of the document's storehouse. */
  readStock?: () => ReturnType<typeof stockOf>;
}

/** Returns the lines to confirm, with warnings about missing stock and prices below cost. */
export async function goodsForClient(
  deal: Deal,
  lines: readonly WholesaleLine[],
  { seesMoney, readStock = () => stockOf(deal, lines), ...known }: About,
): Promise<Booked> {
  const [stock, costs] = await Promise.all([
    getSession().setting.centerInvenoryIgnore ? [] : readStock(),
    seesMoney ? costsOf(deal, lines) : undefined,
  ]);
  const warnings = unusualIn(lines, { ...known, stock, isPriced: seesMoney, cost: (line) => costs?.get(line) });
  return { lines, seesMoney, warnings };
}
