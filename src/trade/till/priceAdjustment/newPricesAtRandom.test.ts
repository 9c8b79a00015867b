import type { GoodsRecord } from '#/services/goods/records';
import { shownBranch } from '#/trade/till/priceAdjustment/adjustableGoods';
import {
  noPriceAdjustment,
  type PriceAdjustmentDraft,
  type PriceAdjustmentLine,
} from '#/trade/till/priceAdjustment/priceAdjustment';
import { tillPriceKind } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { priceAdjustmentBatchApplyV2, priceAdjustmentRead } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { openedAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentWire';
import { LEVEL_FIELDS, SALE_LEVELS } from '#/trade/till/priceAdjustment/priceLevels';
import { createTillPriceLine, withTypedPrice } from '#/trade/till/priceAdjustment/priceLines';
import { withPricesOfToday } from '#/trade/till/priceAdjustment/pricesOfToday';
import { pricedAt, setBranchPrice } from '#backoffice/branchPrices';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice } from '#test/tradeOffice';

/** New prices are typed for some goods, levels and shops, while colleagues change other prices. */

type Level = (typeof SALE_LEVELS)[number];
/** Prices by shop, goods, grade and level. */
type Prices = Record<string, number | undefined>;

const SHOPS = [11, 12, 21];
const keyOf = (shop: number, { itemNum, itemGradeNum = 0 }: PriceAdjustmentLine, level: Level): string =>
  [shop, itemNum, itemGradeNum, level].join('/');
const priceOf = (line: PriceAdjustmentLine, level: Level) => line[LEVEL_FIELDS[level][0]];

const linesOf = (goods: GoodsRecord): PriceAdjustmentLine[] =>
  [undefined, ...(goods.posItemGrades ?? [])].map((grade) => createTillPriceLine({ goods, grade }));

test('shops get the prices that were typed for them, and keep all others', () => {
  const { world } = openBackOffice();
  const graded = world.goods.find(({ posItemGrades }) => posItemGrades?.length)!;
  const goods = [graded, ...world.goods.filter(({ posItemGrades }) => !posItemGrades?.length).slice(0, 2)];
  const pricesNow = (): Prices =>
    Object.fromEntries(
      SHOPS.flatMap((shop) =>
        goods
          .flatMap((each) => linesOf(pricedAt(world, shop, each)))
          .flatMap((line) => SALE_LEVELS.map((level) => [keyOf(shop, line, level), priceOf(line, level)])),
      ),
    );

  return atRandom(100, async ({ pick }: Random) => {
    const some = <Value>(values: readonly Value[]): Value[] => {
      const chosen = values.filter(() => pick([true, false]));
      return chosen.length ? chosen : [pick(values)];
    };
    const price = () => pick([0, 3, 4.5, 12]);
    const shops = some(SHOPS);
    const levels = some(SALE_LEVELS);
    const typed: Prices = {};
    const type = (line: PriceAdjustmentLine, level: Level): PriceAdjustmentLine => {
      const changed = withTypedPrice(line, level, price());
      for (const shop of shops) typed[keyOf(shop, line, level)] = priceOf(changed, level);
      return changed;
    };

    let draft: PriceAdjustmentDraft = {
      ...noPriceAdjustment,
      appliedBranches: shops.map((branchNum) => ({ branchNum, branchName: '' })),
      effectiveDate: '2026-12-24 08:00:00',
      level: levels,
    };
    const shown = some(goods).map((each) => pick(linesOf(pricedAt(world, shownBranch(draft), each))));
    draft = { ...draft, details: shown.map((line) => some(levels).reduce(type, line)) };
    setBranchPrice(world, {
      branchNum: pick(SHOPS),
      itemNum: pick(goods).itemNum,
      level: pick(levels),
      price: price(),
    });

    const before = pricesNow();
    for (let isReady = false; !isReady; ) {
      const { doc, next } = (await withPricesOfToday(draft, { audit: true })) as { doc: typeof draft; next: string };
      isReady = next === 'goOn';
      // Where the shops have different prices, one has to be typed.
      const missing = (line: PriceAdjustmentLine) => levels.filter((level) => priceOf(line, level) === undefined);
      draft = { ...doc, details: doc.details.map((line) => missing(line).reduce(type, line)) };
    }
    const number = String(await tillPriceKind.send(draft, { audit: true }, { arrived: 0, report: () => {} }));
    const opened = openedAdjustment(await priceAdjustmentRead(number));
    const pricesIn = ({ details }: typeof draft) => details.map((line) => levels.map((level) => priceOf(line, level)));
    expect(pricesIn(opened)).toEqual(pricesIn(draft));
    await tillPriceKind.audit!(number, draft);
    await priceAdjustmentBatchApplyV2(number);
    expect(pricesNow()).toEqual({ ...before, ...typed });
  });
});
