import type { Store } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import { product, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { adjustedAt, adjustedInLot, newAdjustmentLine, together } from '#/trade/stock/adjustment/adjustmentLines';
import { emptyAdjustment } from '#/trade/stock/adjustment/inventoryAdjust';
import { saveAdjustOrder } from '#/trade/stock/adjustment/inventoryAdjustService';
import { atRandom, type Random } from '#test/atRandom';
import { answerWith, bindPlainSession } from '#test/wire';

/** Lines of an adjustment are typed at random, digit by digit, and saved. */

const BRANCH = 11;
const goodsOf = ({ pick }: Random): GoodsRecord => ({
  itemNum: 1,
  itemCode: '',
  itemName: '',
  itemUnit: pick(['公斤', '瓶']),
  itemInventoryUnit: pick([undefined, '箱', '瓶']),
  itemInventoryRate: pick([undefined, 0, 24, 15]),
  itemAssistUnit: pick([undefined, '只', '公斤']),
  itemAssistRate: pick([undefined, 0.26, 2.5]),
  itemInventoryCostPrice: pick([undefined, 0, 0.335, 12.345]),
  itemCostMode: pick(['手工指定', '加权平均法']),
});
const lot: LotRecord = { itemNum: 1, lotNumber: 'A', lotAmount: 5, lotUseUnit: '箱', lotRate: 20, lotCostPrice: 2 };

const FIELDS = {
  useQty: 'itemUseQty',
  qty: 'itemQty',
  usePrice: 'itemUsePrice',
  price: 'itemPrice',
  money: 'itemMoney',
} as const;
type Field = keyof typeof FIELDS;

/** Types numbers into fields of the editor, and returns the line that it stores. */
function typed(
  line: OrderLine,
  store: Store,
  entries: readonly [Field, readonly number[]][],
): { shown: OrderLine; stored: OrderLine } {
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result, unmount } = renderHook(() => useLineEdit(line, adjustedAt(BRANCH, line)), { wrapper });
  for (const [field, numbers] of entries) for (const number of numbers) act(() => result.current.change[field](number));
  const { line: shown, problem, adjusted } = result.current;
  unmount();
  expect(problem).toBeUndefined();
  return JSON.parse(JSON.stringify({ shown, stored: { ...line, ...adjusted() } }));
}

async function sent(line: OrderLine) {
  const requests = answerWith(() => ({ body: { code: 0 } }));
  await saveAdjustOrder({ ...emptyAdjustment, details: [line] }, getSession().user, true);
  return JSON.parse(String(requests[0]!.body)).details[0] as OrderLine;
}

test('an adjustment changes the stock by what was typed, and its pieces and money with it', () =>
  atRandom(200, async (random) => {
    const { pick } = random;
    const setting = { enableAssistUnit: pick([true, false]), enableInventoryLnDetailRate: pick([true, false]) };
    const store = bindPlainSession({ setting }) as unknown as Store;
    const goods = goodsOf(random);
    const begun = newAdjustmentLine(goods, goods.itemCostMode === '手工指定' ? lot : undefined, getSession().setting);
    // A saved line may hold pieces that were counted beside its weight.
    const weighed = { ...begun, itemUseQty: 10, itemQty: product(10, begun.itemUseRate), itemAssistQty: 4 };
    const inOtherLot = adjustedInLot(weighed, { ...lot, lotNumber: 'B', lotRate: pick([0, 17]) }, getSession().setting);
    const line = pick([begun, weighed, inOtherLot]);
    const quantity = pick([1, 12, 0.487, 0.208, -3]);
    const price = pick([0, 3, 29.99]);
    const [counts, costs] = [pick(['useQty', 'qty'] as const), pick(['usePrice', 'price', 'money'] as const)];
    const { shown, stored } = typed(line, store, [
      [pick(['useQty', 'qty'] as const), [7, 71]],
      [counts, [1, 0, quantity]],
      [costs, [2, 0, price]],
    ]);
    expect(shown).toMatchObject({ [FIELDS[counts]]: quantity, [FIELDS[costs]]: price });

    const body = await sent(stored);
    const { itemQty, itemUseQty, itemUseRate, itemPrice, itemUsePrice, itemAssistQty = 0 } = body;
    expect(itemQty).toBe(shown.itemQty);
    expect(lineMoney(body)).toBeCloseTo(bookedMoney(shown), 4);
    expect(product(itemPrice, itemUseRate)).toBeCloseTo(itemUsePrice, 6);
    // What is weighed doesn't need a number of pieces.
    if (itemUseQty) expect(itemQty / itemUseRate).toBeCloseTo(itemUseQty, 3);
    if (line !== begun && body.itemUseUnit !== body.itemAssistUnit)
      expect(itemAssistQty / itemQty).toBeCloseTo(4 / weighed.itemQty, 6);

    // Saved and opened again it is the same.
    expect(await sent({ ...body, ...typed(body, store, []).stored })).toEqual(body);
  }));

test('lines that are counted in one unit hold together what each of them held', () =>
  atRandom(200, (random) => {
    const { pick } = random;
    const setting = { enableAssistUnit: pick([true, false]), enableInventoryLnDetailRate: pick([true, false]) };
    bindPlainSession({ setting });
    const begun = newAdjustmentLine(goodsOf(random), lot, getSession().setting);
    const counted = (itemAssistQty?: number) => {
      const change = { useQty: pick([1, 3, 0.208]), qty: pick([undefined, 5, 61.5]), price: pick([0, 0.335, 12]) };
      return changeLine({ ...begun, itemAssistQty }, change, adjustedAt(BRANCH, begun)).line;
    };
    const both = [counted(4), counted(pick([undefined, 3]))] as const;
    const { line, problem } = together(BRANCH, ...both);
    expect(problem).toBeUndefined();
    expect(line.itemQty).toBeCloseTo(sum(both.map(({ itemQty }) => itemQty)), 4);
    expect(line.itemAssistQty).toBeCloseTo(sum(both.map(({ itemAssistQty }) => itemAssistQty)), 4);
    expect(Math.abs(sum([bookedMoney(line), ...both.map((each) => -bookedMoney(each))]))).toBeLessThan(0.02);
  }));
