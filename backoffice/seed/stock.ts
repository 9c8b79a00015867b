import type { LotRecord } from '#/services/goods/records';
import { cents } from '../amounts';
import { before } from '../clock';
import { popularity } from './bills';
import { storehouses } from './chain';
import { BY_HAND, goods, SERVICE, type SeedGoods } from './goods';
import { seeded } from './random';

const random = seeded(20260102);

/** How many shops head office and the centre supply. They trade in whole boxes, and have some of everything. */
const SUPPLIES: Record<number, number> = { 99: 1, 2: 3 };
const LEAST_BOXES = 8;
/** Goods managed by lot never run out, so that there is a lot to choose. */
const LEAST_IN_LOTS = 10;
/** Cold stores and the like hold a small part of what the main storehouse does. */
const ELSEWHERE = 0.2;
/** How many weeks the stock of a product lasts. A few goods have run out, or will soon. */
const WEEKS = [0, 0.5, 2, 2, 2, 3, 3, 3, 4, 4];

/** About how many pieces of each product a shop sells in a week. */
const soldWeekly = new Map(
  goods
    .filter(({ itemType }) => itemType !== SERVICE)
    .map((item) => [item.itemNum, item.itemSaleCeaseFlag ? 1 : popularity(item)]),
);

type Storehouse = (typeof storehouses)[number];

/** Returns how much of a product leaves a storehouse in a week, in base units. */
export function leavingWeekly(storehouse: Storehouse | undefined, itemNum: number): number {
  const { branchNum = 0, storehouseActived, storehouseEnableStorage: isMain } = storehouse ?? {};
  const sold = soldWeekly.get(itemNum) ?? 0;
  return storehouseActived ? sold * (SUPPLIES[branchNum] ?? 1) * (isMain ? 1 : ELSEWHERE) : 0;
}

/** Returns what a storehouse has of a product at first. There is none of services, or where nothing leaves. */
function heldAtFirst(storehouse: Storehouse, { itemNum, itemCostMode, itemTransferRate = 1 }: SeedGoods): number {
  const leaving = leavingWeekly(storehouse, itemNum);
  if (!leaving) return 0;
  const needed = leaving * random.pick(WEEKS);
  if (!SUPPLIES[storehouse.branchNum])
    return Math.max(itemCostMode === BY_HAND ? LEAST_IN_LOTS : 0, Math.round(needed));
  const least = storehouse.storehouseEnableStorage ? LEAST_BOXES : 1;
  return Math.max(least, Math.ceil(needed / itemTransferRate)) * itemTransferRate;
}

/** Stock by storehouse and goods, in base units. */
export const stock = new Map<string, number>(
  storehouses.flatMap((storehouse) =>
    goods.map((item) => [`${storehouse.storehouseNum}/${item.itemNum}`, heldAtFirst(storehouse, item)] as const),
  ),
);

/** Divides the stock of goods managed by lot between three lots. The oldest is used up. */
export function lotsBefore(now: number): (LotRecord & { storehouseNum: number; lotCostPrice: number })[] {
  const lots = [9, 6, 3].map((daysAgo, n) => ({ n, lotProducingDate: before(now, daysAgo, '06:00:00') }));
  const managed = goods.filter(({ itemCostMode }) => itemCostMode === BY_HAND);
  return storehouses.flatMap(({ storehouseNum }) =>
    managed.flatMap((item) => {
      const amount = stock.get(`${storehouseNum}/${item.itemNum}`)!;
      const rest = Math.floor(amount / 3);
      return lots.map(({ n, lotProducingDate }) => ({
        storehouseNum,
        itemNum: item.itemNum,
        lotNumber: lotProducingDate.slice(0, 10).replaceAll('-', ''),
        lotAmount: [0, rest, amount - rest][n]!,
        lotUseUnit: item.itemTransferUnit!,
        lotRate: item.itemTransferRate! + n / 2,
        lotCostPrice: cents(item.itemCostPrice! * (1 + n / 50)),
        lotTare: 0.5,
        lotProducingDate,
      }));
    }),
  );
}
