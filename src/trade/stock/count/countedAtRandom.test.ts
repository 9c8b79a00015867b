import { countedKey } from '#/services/documents/lineKey';
import { gradeOver } from '#/services/goods/gradeOver';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { product, round, sum } from '#/services/numbers/round';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import {
  type Counted,
  hasOwnWeight,
  inUseUnit,
  recounted,
  withCount,
  withMore,
} from '#/trade/stock/count/countedQuantity';
import { labelCount } from '#/trade/stock/count/labelCount';
import { mergeCounts } from '#/trade/stock/count/openCount';
import { emptyCount, isStored, type StockTakingLine, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { createCountLine, inLot } from '#/trade/stock/count/stockTakingLines';
import { saveStockCount } from '#/trade/stock/count/stockTakingService';
import { labelTyped, repackTyped, type TypedCount, typeCount } from '#/trade/stock/count/typedCount';
import { atRandom } from '#test/atRandom';
import { answerWith, bindPlainSession } from '#test/wire';

/** Goods are counted at random, each of them in several ways, while the order is saved and opened again. */

const apples = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '公斤', itemInventoryUnit: '箱' };
const bigOnes = { itemGradeNum: 7, itemGradeCode: 'G7', itemGradeName: '大苹果' };
const cheese = { itemNum: 2, itemCode: '2', itemName: '奶酪', itemUnit: '公斤', itemAssistUnit: '只' };
const pears = { itemNum: 3, itemCode: '3', itemName: '梨', itemUnit: '个', itemInventoryUnit: '箱' };
const water = { itemNum: 5, itemCode: '5', itemName: '水', itemUnit: '瓶', itemAssistUnit: '箱' };
const kit = { itemNum: 4, itemCode: '4', itemName: '礼盒', itemUnit: '盒', itemInventoryUnit: '箱', itemType: 4 };
const goods: GoodsRecord[] = [
  { ...apples, itemInventoryRate: 15, itemAssistUnit: '公斤' },
  gradeOver(apples, { ...bigOnes, itemGradeUnit: '袋', itemGradeRate: 0.4 }),
  { ...cheese, itemAssistRate: 2.1 },
  { ...pears, itemInventoryRate: 24 },
  { ...kit, itemInventoryRate: 7 },
  { ...water, itemAssistRate: 24 },
];
const lotOf = (lotNumber: string, lotUseUnit: string, lotRate: number): LotRecord => ({
  itemNum: pears.itemNum,
  lotNumber,
  lotUseUnit,
  lotRate,
  lotAmount: 1,
});
const lots = [lotOf('A', '箱', 20), lotOf('B', '箱', 0), lotOf('C', '个', 1)];
const barcodeParams = { preBarcode: '20', chooseBarType: 2, lengthOfWeight: 5, precisionOfWeight: 3 };

const { actions, initialState, reducer } = stockTakingSlice;
const inBase = (useQty: number, line: StockTakingLine) => round(product(useQty, rateOf(line)), 4);

/** The numbers that a person types one after the other. */
type Said = [field: keyof Counted, number: number][];
const BY_PACK: Said[] = [
  [['itemUseQty', 0]],
  [['itemUseQty', 2.5]],
  [
    ['itemQty', 9],
    ['itemUseQty', 2],
  ],
];
const BY_PIECE: Said[] = [[['itemQty', 0.487]], [['itemQty', 5]], [['itemQty', 36]]];
/** Pieces with a weight of their own: a weight that was there first stays, and others may be corrected. */
const WEIGHED: Said[] = [
  [
    ['itemUseQty', 3],
    ['itemQty', 8],
  ],
  [
    ['itemQty', 9],
    ['itemUseQty', 3],
    ['itemQty', 8],
    ['itemUseQty', 4],
  ],
];
/** Returns what the numbers mean in base units. The last one counts, but a weight stays the weight of its pieces. */
function amountOf(said: Said, line: StockTakingLine, isWeighed: boolean): number {
  const weight = isWeighed && line.itemUseUnit === '只' && said.findLast(([field]) => field === 'itemQty');
  const [field, number] = weight || said.at(-1)!;
  return field === 'itemQty' ? number : inBase(number, line);
}
const prefixes = (text: string) => [...text].map((_, i) => text.slice(0, i + 1));

test('whatever way goods are counted, their stock is the sum of what was counted', () => {
  return atRandom(300, async ({ pick }) => {
    const enableInventoryLnDetailRate = pick([true, false]);
    const setting = { enableAssistUnit: pick([true, false]), enableInventoryLnDetailRate, barcodeParams };
    bindPlainSession({ setting, user: { branchRdc: true, branchProduct: LICENSE_SUPERMARKET } });
    const order = { ...emptyCount, orderFid: 'S1', checkOrderUnit: pick(['库存单位', '基本单位'] as const) };
    let state = reducer(initialState, actions.setState({ order }));
    /** What the back office has, and the quantity of each line in base units that it should get. */
    let stored: StockTakingLine[] = [];
    const wanted = new Map<string, number>();

    /** Returns the lines with another quantity, or the numbers of lines if some are missing or there twice. */
    const wrongIn = (lines: readonly StockTakingLine[]): unknown[] => {
      const wrong = lines.filter((line) => {
        const { itemUseQty, itemQty } = line as Counted;
        // A typed 0.208 of a box means 5 pieces, so thousandths of a unit are no difference.
        const isSame = (one: number, other = Number.NaN) => Math.abs(one - other) < 0.002 * Math.max(1, rateOf(line));
        // Only a weight may differ from what the pieces usually weigh.
        const isEven = hasOwnWeight(line) || isSame(inBase(itemUseQty, line), itemQty);
        return !isEven || !isSame(itemQty, wanted.get(countedKey(line)));
      });
      return lines.length === wanted.size ? wrong : [lines.length, wanted.size];
    };
    const keep = (line: StockTakingLine, itemQty: number, from = line) => {
      state = reducer(state, from === line ? actions.setItem(line) : actions.replaceItem({ from, to: line }));
      wanted.delete(countedKey(from));
      wanted.set(countedKey(line), itemQty);
    };
    /** Types numbers digit by digit, after wrong ones. */
    const type = (said: Said, line: StockTakingLine, isWeighed: boolean, start: TypedCount = {}) =>
      said.reduce((before, [field, number]) => {
        const texts = [...prefixes(pick(['', '0', '9', '0.5'])), ...pick([[], ['']]), ...prefixes(String(number))];
        return texts.reduce((now, text) => {
          const quantity = text ? Number(text) : null;
          return typeCount(now, field, { quantity, line, isWeighed });
        }, before);
      }, start);
    /** Returns the lines after the app has ended: those of the back office with the counts that the device has kept. */
    const kept = () => mergeCounts(stored, state.drafts[0]?.details);
    const reopen = () => {
      state = reducer(state, actions.setState({ order: { ...state.order, details: kept() } }));
    };
    const save = async () => {
      const requests = answerWith(() => ({ body: { code: 0, content: [] } }));
      await saveStockCount(state.order);
      const sent: StockTakingLine[] = requests.flatMap(({ body }) => JSON.parse(String(body)).details);
      stored = sent.map((line) => ({ ...goods.find(({ itemCode }) => itemCode === line.itemCode), ...line }));
      // After a lost reply the device still has its counts.
      if (pick([true, true, false])) state = reducer(state, actions.finishOrder('S1'));
      reopen();
    };

    const shelf = pick([goods, goods.slice(0, 1), goods.slice(2, 3), goods.slice(2, 4), goods.slice(5)]);
    for (let step = pick([3, 15, 30]); step > 0; step -= 1) {
      const one = pick(shelf);
      const loose: StockTakingLine = createCountLine(one, order.checkOrderUnit);
      const lot = one.itemNum === pears.itemNum ? pick([undefined, lots[0]]) : undefined;
      const fresh = lot ? inLot(loose, lot) : loose;
      const line = state.order.details.find((each) => countedKey(each) === countedKey(fresh)) ?? fresh;
      const before = wanted.get(countedKey(line)) ?? 0;
      const adds = pick([true, false]);
      const earlier = adds ? before : 0;

      const scan = () => keep(withMore(line), sum([before, inBase(1, line)]));
      const setStepper = () => keep({ ...line, ...inUseUnit(2.5, line) }, inBase(2.5, line));
      /** Editors only weigh pieces where the account set wants it. */
      const isWeighed = hasOwnWeight(line) && pick([true, false]);
      const count = () => {
        const said = pick([...BY_PACK, ...BY_PIECE, ...WEIGHED]);
        const { entry } = type(said, line, isWeighed);
        keep(
          withCount(line, entry!, { adds, ratesFollow: isWeighed }),
          sum([earlier, amountOf(said, line, isWeighed)]),
        );
      };
      const scanLabel = async () => {
        const start = labelTyped(await labelCount('2000001012345', line));
        const { entry } = hasOwnWeight(line) ? type([['itemUseQty', 1]], line, true, start) : start;
        keep(withCount(line, entry!, { adds }), sum([earlier, 1.234]));
      };
      /** Names the lot after the count, or another one. With a rate of its own, it would change earlier boxes. */
      const name = () => {
        if (one.itemNum !== pears.itemNum || (earlier && enableInventoryLnDetailRate)) return count();
        const said = pick([...BY_PACK, ...BY_PIECE]);
        const named = inLot(line, { ...pick(lots), lotNumber: `L${step}` });
        const { entry } = repackTyped(type(said, line, false), line, named, false);
        const changed = withCount(recounted(line, named, false), entry!, { adds });
        keep(changed, sum([earlier, amountOf(said, named, false)]), line);
      };
      const remove = () => {
        if (isStored(line)) return;
        state = reducer(state, actions.removeItem(line));
        wanted.delete(countedKey(line));
      };
      await pick([scan, setStepper, count, count, scanLabel, name, name, remove, save, reopen])();
      expect([wrongIn(state.order.details), wrongIn(kept())]).toEqual([[], []]);
    }

    await save();
    expect(wrongIn(stored)).toEqual([]);
  });
});
