import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { orderStatistic } from '#/services/documents/statistics';
import type { LotRecord, OrderLine } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import { settingSlice } from '#/services/session/setting';

const KINDS: Record<LineSubject['kind'], true> = {
  transfer: true,
  adjustment: true,
  purchase: true,
  delivery: true,
  deliveryReceipt: true,
  receipt: true,
  transferReceipt: true,
  application: true,
  purchaseReturn: true,
  assembly: true,
  process: true,
  wholesale: true,
  claim: true,
  clientOrder: true,
};

/** Whether two quantities of a line contradict each other. A calculated use quantity has three decimals. */
const differs = (base: number, number: number, rate: number): boolean =>
  Math.abs(base - number * rate) > 0.0005 * rate + 0.0001;

/** Returns the same numbers in each run, so that a failure can be repeated. */
function dice(seed: number) {
  let state = seed;
  return (most: number): number => {
    state = (state * 48_271) % 2_147_483_647;
    return state % most;
  };
}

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

function anyChange(roll: (most: number) => number): LineChange {
  const quantity = roll(4000) / 8;
  const price = (1 + roll(9000)) / 100;
  const unit = UNITS[roll(UNITS.length)]!;
  const { label: lotUseUnit, value } = UNITS[roll(UNITS.length)]!;
  const lot = { lotNumber: 'L1', lotAmount: roll(2), lotUseUnit, lotRate: value + 0.25, lotCostPrice: price };
  const changes: LineChange[] = [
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
  ];
  return changes[roll(changes.length)]!;
}

test.each(Object.keys(KINDS) as LineSubject['kind'][])(
  'a line of a %s agrees with itself after any changes',
  (kind) => {
    const roll = dice(kind.length * 7919);
    for (let run = 0; run < 60; run++) {
      const setting = {
        ...settingSlice.initialState,
        enableAssistUnit: !roll(2),
        enableInventoryLnDetailRate: !roll(2),
      };
      const subject: LineSubject = { kind, isLotLine: !roll(2), isSettled: !roll(3) };
      let line = cheese;
      for (let step = 0; step < 8; step++) {
        const change = anyChange(roll);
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
    }
  },
);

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
  const kinds = Object.keys(KINDS) as LineSubject['kind'][];
  const setting = { ...settingSlice.initialState, enableAssistUnit: true };
  for (const change of [{ unit: UNITS[0]! }, { qty: 50 }, { lot }])
    for (const kind of kinds)
      for (const hasOwnRate of [false, true]) {
        const { line } = changeLine(unpriced as OrderLine, change, { kind, hasOwnRate }, setting);
        expect([line.itemPrice, line.itemUsePrice]).toEqual([undefined, undefined]);
      }
});
