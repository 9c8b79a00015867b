import { typedValue, writeNumber } from '#/components/text/numberText';
import type { NumberField } from '#/documents/LineEditor';
import { giftField, lineFields } from '#/documents/lineFields';
import { beginEdit, editsOf, type LineEdit } from '#/services/documents/lineEdit';
import { LINE_KINDS, type LineSubject } from '#/services/documents/lineOptions';
import { isSameEntry } from '#/services/documents/sameEntry';
import type { LotRecord, OrderLine } from '#/services/goods/records';
import { product, round } from '#/services/numbers/round';
import { settingSlice } from '#/services/session/setting';
import { atRandom, type Random } from '#test/atRandom';
import { correctedKeys } from '#test/typeKeys';

/** Numbers are typed into random lines of every kind, as their editors do it, under random settings. */

const UNITS = [
  { label: '公斤', value: 1 },
  { label: '箱', value: 24 },
  { label: '袋', value: 2.5 },
  { label: '块', value: 0.3 },
];

function anyLine({ pick }: Random): OrderLine {
  const { label: itemUseUnit, value: itemUseRate } = pick(UNITS);
  const itemQty = round(product(pick([0, 2, -3, 10.3, 0.208333]), itemUseRate), 4);
  // Goods may have no price yet.
  const itemPrice = pick([0, 3, 0.333333333333333, undefined])!;
  const present = { itemPresentUnit: itemUseUnit, itemPresentUseRate: itemUseRate };
  return {
    ...{ itemNum: 1, itemCode: '1', itemName: '奶酪', itemUnit: '公斤', itemAssistUnit: pick(['块', undefined]) },
    // Pieces may weigh more than their rate says, and goods may be weighed before they are counted.
    ...{ itemUseUnit, itemUseRate, itemQty, itemUseQty: pick([0, round(itemQty / itemUseRate, 3)]) },
    ...{ itemPrice, itemUsePrice: itemPrice && product(itemPrice, itemUseRate), policyFid: 'P1' },
    ...pick([{}, { itemMoney: 29.99 }]),
    ...pick([
      {},
      { itemPresentUnit: '' },
      { ...present, itemPresentUseQty: 2, itemPresentQty: product(2, itemUseRate) },
    ]),
  };
}

/** Opens a random line in its editor. The returned function opens it once more. */
function anyEditor(random: Random) {
  const { pick } = random;
  const flip = () => pick([true, false]);
  const setting = {
    ...settingSlice.initialState,
    ...{
      enableAssistUnit: flip(),
      enableAssistQty: flip(),
      enableInventoryLnDetailRate: flip(),
      allowChangeQty: flip(),
    },
    ...{ wholesaleBookIntegerOnly: flip(), transferPriceRounding: flip() },
  };
  const fixed = flip() ? 1 : undefined;
  const subject: LineSubject = {
    kind: pick(Object.keys(LINE_KINDS) as LineSubject['kind'][]),
    goods: { itemFixAssistCostPrice: fixed, itemFixAssistTransferPrice: fixed } as never,
    isLotLine: flip(),
    hasOwnRate: pick([undefined, true, false]),
    isSettled: flip(),
  };
  const line = anyLine(random);
  return () => {
    let held: LineEdit<OrderLine> = beginEdit(line, subject);
    const edits = editsOf<OrderLine>(subject, setting, (step) => {
      held = step(held);
    });
    const fields = (): NumberField[] => [
      ...lineFields(held.working, edits.change, { quantityTitle: '数量', unit: '', hidden: false }),
      giftField(held.working, edits.change, UNITS),
    ];
    return { ...edits, fields, now: () => held };
  };
}

/** Reports the numbers of a field, one after the other as they are typed. Null is an emptied field. */
function type(fields: () => NumberField[], index: number, numbers: readonly (number | null)[]): void {
  const { value: before } = fields()[index]!;
  for (const number of numbers) {
    const { onChange, onClear, required } = fields()[index]!;
    // Lines can't be confirmed without these numbers.
    const emptied = required ? before : 0;
    if (number === null && emptied === undefined) onClear!();
    else onChange(number ?? emptied!);
  }
}

test('a number typed digit by digit, with wrong ones in between, ends as if it had been typed at once', () =>
  atRandom(400, (random) => {
    const { pick, between } = random;
    const open = anyEditor(random);
    const [slow, quick] = [open(), open()];
    for (let step = 0; step < 5; step++) {
      const index = between(0, 5);
      const number = pick([0, 1, 0.5, 12.5, 0.208, 120]);
      type(slow.fields, index, correctedKeys(number, random));
      type(quick.fields, index, [number]);
      const { label, value } = pick(UNITS);
      const lot = { lotNumber: 'L1', lotAmount: pick([0, 5]), lotUseUnit: label, lotRate: value + 0.25 } as LotRecord;
      const load = pick([0.4, 2.3]);
      const then = pick(['unit', 'presentUnit', 'lot', 'weigh', 'addUp', undefined]);
      for (const { change, weigh, addUp } of [slow, quick]) {
        if (then === 'unit') change.unit(label, UNITS);
        if (then === 'presentUnit') change.presentUnit(label, UNITS);
        if (then === 'lot') change.lot(lot);
        if (then === 'weigh') weigh(load);
        if (then === 'addUp') addUp();
      }
      expect(slow.now().working).toEqual(quick.now().working);
    }
  }));

test('a number that is typed and put back leaves nothing to save', () =>
  atRandom(400, (random) => {
    const { fields, now } = anyEditor(random)();
    const before = now().working;
    const index = random.between(0, 5);
    const { value, precision = 3 } = fields()[index]!;
    const text = writeNumber(value, precision);
    type(fields, index, [7, null, typedValue({ text, before: value }, precision) ?? null]);
    expect(isSameEntry(now().working, before) || [before, now().working]).toBe(true);
  }));
