import type { Store } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';
import { bindPlainSession } from '#test/wire';

const cheese = {
  ...{ itemNum: 1, itemName: '奶酪', itemUnit: '公斤', itemAssistUnit: '块', itemUseUnit: '块', itemUseRate: 24 },
  ...{ itemUseQty: 0, itemQty: 0, itemPrice: 3, itemUsePrice: 72 },
} as OrderLine;

const open = (
  line: OrderLine,
  ...[subject, start]: [Parameters<typeof useLineEdit>[1], Parameters<typeof useLineEdit>[2]?]
) => {
  const setting = { ...settingSlice.initialState, enableAssistUnit: true };
  const store = bindPlainSession({ setting }) as unknown as Store;
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  return renderHook(() => useLineEdit(line, subject, start), { wrapper }).result;
};

test('what was weighed before its pieces were counted keeps its weight, however many they are', () => {
  const result = open(cheese, { kind: 'receipt' });
  act(() => result.current.scale.onChange(2.4));
  // A field reports each digit.
  for (const pieces of [1, 12]) act(() => result.current.change.useQty(pieces));
  expect(result.current.line).toMatchObject({ itemUseQty: 12, itemQty: 2.4, itemUseRate: 0.2, itemMoney: 7.2 });
});

test.each([
  ['transfer', true],
  ['claim', true],
  ['process', true],
  ['transferReceipt', false],
  ['deliveryReceipt', false],
  ['adjustment', false],
] as const)('pieces without a weight are refused in a %s, and a weight without pieces: %p', (kind, needsPieces) => {
  const result = open(cheese, { kind });
  const type = (pieces: number, weight: number) => {
    act(() => result.current.change.useQty(pieces));
    act(() => result.current.change.qty(weight));
    return result.current.problem;
  };
  expect([type(5, 2.4), type(5, 0)]).toEqual([undefined, '数量不可以为0']);
  expect(type(0, 2.4)).toBe(needsPieces ? '数量不可以为0' : undefined);
});

const apples = { ...cheese, itemAssistUnit: undefined, itemUseUnit: '公斤', itemUseRate: 1, itemUsePrice: 3 };
test('in the base unit a typed quantity replaces what was weighed before', () => {
  const result = open(apples, { kind: 'receipt', hasOwnRate: true });
  act(() => result.current.scale.onChange(25));
  for (const typed of [1, 12]) act(() => result.current.change.useQty(typed));
  expect(result.current.line).toMatchObject({ itemUseQty: 12, itemQty: 12 });
});

const held = { ...apples, itemUseQty: 10, itemQty: 10 };

type Step = ['weigh' | 'type', number] | 'add up';
test.each<[string, OrderLine, boolean, Step[], number]>([
  ['each load counts once', apples, false, [['weigh', 2], 'add up', 'add up', ['weigh', 3], 'add up'], 5],
  ['loads come on top of what was there', held, false, [['weigh', 2], 'add up'], 12],
  ['but not of what is only to come', held, true, [['weigh', 2], 'add up'], 2],
  ['what is typed is all there is', held, false, [['weigh', 2], 'add up', ['type', 7], 'add up'], 7],
  ['until more is weighed', held, false, [['type', 7], ['weigh', 2], 'add up'], 9],
])('%s', (_, line, isExpected, steps, itemQty) => {
  const result = open(line, { kind: 'deliveryReceipt' }, { isExpected });
  for (const step of steps) {
    act(() => {
      if (step === 'add up') result.current.addUp();
      else if (step[0] === 'weigh') result.current.scale.onChange(step[1]);
      else result.current.change.qty(step[1]);
    });
  }
  expect(result.current.line).toMatchObject({ itemQty, itemUseQty: itemQty, itemMoney: itemQty * 3 });
});

const box = { label: '箱', value: 24 };
const kilogram = { label: '公斤', value: 1 };
const fiveKilograms = { ...apples, itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 0.208, itemQty: 5 };
test.each<[string, OrderLine, [field: 'qty' | 'useQty', typed: number][], UnitOption, object]>([
  [
    'a number that was typed gets its meaning from the unit',
    apples,
    [['useQty', 12]],
    box,
    { itemUseQty: 12, itemQty: 288 },
  ],
  [
    'so does one that reads like 29',
    fiveKilograms,
    [['useQty', 1.208]],
    kilogram,
    { itemUseQty: 1.208, itemQty: 1.208 },
  ],
  ['an amount in base units is written in another unit', apples, [['qty', 12]], box, { itemUseQty: 0.5, itemQty: 12 }],
  ['so is part of a box, which nobody has typed', fiveKilograms, [], kilogram, { itemUseQty: 5, itemQty: 5 }],
  [
    'also once it was changed and put back',
    fiveKilograms,
    [
      ['useQty', 0.2],
      ['useQty', 0.208],
    ],
    kilogram,
    { itemUseQty: 5, itemQty: 5 },
  ],
])('%s', (_, line, entries, unit, after) => {
  const result = open(line, { kind: 'purchase' });
  act(() => {
    for (const [field, typed] of entries) result.current.change[field](typed);
  });
  act(() => result.current.change.unit(unit));
  expect(result.current.line).toMatchObject({ itemUseUnit: unit.label, ...after });
});

test('boxes whose lot is kept in kilograms are as many again when their unit is put back', () => {
  const result = open({ ...apples, itemUseUnit: '箱', itemUseRate: 24 }, { kind: 'transfer' });
  act(() => result.current.change.useQty(2));
  act(() => result.current.change.lot({ lotNumber: 'L1', lotUseUnit: '公斤', lotRate: 1, lotAmount: 90 } as LotRecord));
  expect(result.current.line).toMatchObject({ itemUseQty: 48, itemQty: 48 });
  act(() => result.current.change.unit(box));
  expect(result.current.line).toMatchObject({ itemUseQty: 2, itemQty: 48 });
});

test('a number or unit that is put back leaves the line as it was read', () => {
  const opened = {
    ...fiveKilograms,
    itemPresentUnit: '',
    itemPrice: 3,
    itemUsePrice: 72,
    itemMoney: 14.99,
    policyFid: 'P1',
  };
  const result = open(opened, { kind: 'purchase' });
  const before = result.current.line;
  const { change } = result.current;
  const entries: (() => void)[][] = [
    [0, 0.2, 0.208].map((typed) => () => change.useQty(typed)),
    [0, 5].map((typed) => () => change.qty(typed)),
    [7, 72].map((typed) => () => change.usePrice(typed)),
    [1, 14.99].map((typed) => () => change.money(typed)),
    [kilogram, box].map((unit) => () => change.unit(unit)),
  ];
  for (const steps of entries) {
    for (const step of steps) act(step);
    expect(result.current.line).toEqual(before);
  }
});

test.each([
  ['boxes', { ...apples, itemUseUnit: '箱' }, box],
  ['pieces', cheese, { label: '块', value: 24 }],
])('%s that are to come stay as many in another unit, until somebody counts them', (_, goods, unit) => {
  const result = open(
    { ...goods, itemUseRate: 24, itemUseQty: 2, itemQty: 48 },
    { kind: 'receipt' },
    { isExpected: true },
  );
  act(() => result.current.change.unit(kilogram));
  expect(result.current.line).toMatchObject({ itemUseQty: 48, itemQty: 48 });
  act(() => result.current.change.unit(unit));
  expect(result.current.line).toMatchObject({ itemUseQty: 2, itemQty: 48 });
  act(() => result.current.change.useQty(3));
  act(() => result.current.change.unit(kilogram));
  expect(result.current.line).toMatchObject({ itemUseQty: 3, itemQty: 3 });
});
