import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import { LINE_KINDS, type LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { orderStatistic } from '#/services/documents/statistics';
import type { LotRecord, OrderLine } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import { settingSlice } from '#/services/session/setting';
import { atRandom, type Random } from '#test/atRandom';

const KINDS = Object.keys(LINE_KINDS) as LineSubject['kind'][];

/** Whether two quantities of a line contradict each other. A calculated use quantity has three decimals. */
const differs = (base: number, number: number, rate: number): boolean =>
  Math.abs(base - number * rate) > 0.0005 * rate + 0.0001;

const UNITS = [
  { label: '公斤', value: 1 },
  { label: '箱', value: 24 },
  { label: '袋', value: 2.5 },
  { label: '块', value: 0.3 },
];
const cheese: OrderLine = {
  ...{ itemNum: 1, itemCode: '1', itemName: '奶酪', itemUnit: '公斤', itemAssistUnit: '块' },
  ...{ itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 2, itemQty: 48, itemPrice: 3, itemUsePrice: 72, itemMoney: 144 },
  ...{ itemPresentUnit: '箱', itemPresentUseRate: 24, itemPresentUseQty: 0, itemPresentQty: 0 },
};

function anyChange({ pick, between }: Random): LineChange {
  const quantity = between(0, 4000) / 8;
  const price = between(1, 9000) / 100;
  const unit = pick(UNITS);
  const { label: lotUseUnit, value } = pick(UNITS);
  const lot = { lotNumber: 'L1', lotAmount: pick([0, 1]), lotUseUnit, lotRate: value + 0.25, lotCostPrice: price };
  return pick<LineChange>([
    { useQty: quantity },
    { more: 1 },
    { qty: quantity },
    { usePrice: price },
    { price },
    { money: price },
    { unit },
    { lot: lot as LotRecord },
    { presentUseQty: quantity },
    { presentUnit: unit },
  ]);
}

test('a line agrees with itself after any changes', () =>
  atRandom(800, (random) => {
    const { pick } = random;
    const flip = () => pick([true, false]);
    const setting = { ...settingSlice.initialState, enableAssistUnit: flip(), enableInventoryLnDetailRate: flip() };
    const subject: LineSubject = { kind: pick(KINDS), isLotLine: flip(), isSettled: pick([true, false, false]) };
    let line = cheese;
    for (let step = 0; step < 8; step++) {
      const change = anyChange(random);
      const before = line;
      ({ line } = changeLine(line, change, subject, setting));
      const { itemUseQty, itemQty, itemUseRate, itemPresentUseQty = 0, itemPresentUseRate = 1 } = line;
      const agrees = {
        quantity: !differs(itemQty, itemUseQty, itemUseRate),
        presents: !differs(line.itemPresentQty ?? 0, itemPresentUseQty, itemPresentUseRate),
        settled: !subject.isSettled || !(change.unit || change.lot) || itemQty === before.itemQty,
        // Lists and totals show the money that is sent.
        money:
          bookedMoney(line) === round(line.itemMoney ?? 0, 2) && orderStatistic([line]).money === bookedMoney(line),
      };
      const isWrong = Object.values(agrees).includes(false);
      expect(isWrong && { subject, before, change, line, agrees }).toBe(false);
    }
  }));

test('whoever chooses the unit that a line has changes nothing of it', () => {
  const line = {
    itemNum: 1,
    itemUseUnit: '箱',
    itemUseRate: 24,
    itemUseQty: 1,
    itemQty: 24,
    itemPresentUnit: undefined,
  };
  const unit = { label: '箱', value: 24 };
  expect(changeLine(line as never, { unit }, { kind: 'wholesale' }, settingSlice.initialState).line).toBe(line);
});

test('presents keep the unit that was chosen for them while their number is typed', () => {
  const [kilogram] = UNITS;
  const changes = [{ presentUnit: kilogram }, { presentUseQty: 3 }, { presentUseQty: 0 }, { useQty: 4 }];
  const line = [...changes, { presentUseQty: 5 }].reduce(
    (each, change) => changeLine(each, change, { kind: 'purchase' }, settingSlice.initialState).line,
    cheese,
  );
  expect(line).toMatchObject({ itemPresentUnit: '公斤', itemPresentUseQty: 5, itemPresentQty: 5 });
});

test('whoever sees no prices changes units, weights and lots all the same, and none is made up', () => {
  const { itemPrice: _, itemUsePrice: __, itemMoney: ___, ...unpriced } = cheese;
  const lot = { lotNumber: 'L1', lotAmount: 3, lotUseUnit: '箱', lotRate: 20 } as LotRecord;
  const setting = { ...settingSlice.initialState, enableAssistUnit: true };
  for (const change of [{ unit: UNITS[0]! }, { qty: 50 }, { lot }])
    for (const kind of KINDS)
      for (const hasOwnRate of [false, true]) {
        const { line } = changeLine(unpriced as OrderLine, change, { kind, hasOwnRate }, setting);
        expect([line.itemPrice, line.itemUsePrice]).toEqual([undefined, undefined]);
      }
});
