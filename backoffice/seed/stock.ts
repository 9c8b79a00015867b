import type { LotRecord } from '#/services/goods/records';
import { cents } from '../amounts';
import { before } from '../clock';
import { popularity } from './bills';
import { storehouses } from './chain';
import { BY_HAND, goods, SERVICE } from './goods';
import { seeded } from './random';

const random = seeded(20260102);

/** How many shops head office and the centre supply. They trade in whole boxes, and have some of everything. */
const SUPPLIES: Record<number, number> = { 99: 1, 2: 3 };
const LEAST_BOXES = 8;
/** Goods managed by lot never run out, so that there is a lot to choose. */
const LEAST_IN_LOTS = 10;
/** Cold stores and the like hold a small part of what the main storehouse does. */
const ELSEWHERE = 0.2;

/** A shop sells about as many pieces of a product in a week. */
const weekly = goods.map((item) => ({ item, sold: item.itemSaleCeaseFlag ? 1 : popularity(item) }));

/** Returns how much of a product leaves a storehouse in a week, in base units. */
export function leavingWeekly(storehouse: (typeof storehouses)[number] | undefined, itemNum: number): number {
  const { branchNum = 0, storehouseActived, storehouseEnableStorage: isMain } = storehouse ?? {};
  const { sold } = weekly.find(({ item }) => item.itemNum === itemNum) ?? { sold: 0 };
  return storehouseActived ? sold * (SUPPLIES[branchNum] ?? 1) * (isMain ? 1 : ELSEWHERE) : 0;
}

/**
 * Stock by storehouse and goods, in base units: what customers buy in two to four weeks. There is none of services, or
 * in storehouses that aren't in use.
 */
export const stock = new Map<string, number>(
  storehouses.flatMap(({ storehouseNum, storehouseActived, storehouseEnableStorage: isMain, branchNum }) =>
    weekly.map(({ item: { itemNum, itemType, itemCostMode, itemTransferRate = 1 }, sold }) => {
      const shops = SUPPLIES[branchNum];
      const needed = sold * random.between(2, 4) * (shops ?? 1);
      const part = isMain ? 1 : ELSEWHERE;
      const least = itemCostMode === BY_HAND ? LEAST_IN_LOTS : 0;
      const amount = shops
        ? Math.ceil(Math.max(LEAST_BOXES, needed / itemTransferRate) * part) * itemTransferRate
        : Math.max(least, Math.round(needed * part));
      return [`${storehouseNum}/${itemNum}`, storehouseActived && itemType !== SERVICE ? amount : 0] as const;
    }),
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
