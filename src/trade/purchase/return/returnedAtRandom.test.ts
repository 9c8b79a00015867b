import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { LotRecord } from '#/services/goods/records';
import { baseQtyWith } from '#/services/goods/units';
import { product, round, sum } from '#/services/numbers/round';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { purchaseBackSlice, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { returnedFromLot } from '#/trade/purchase/return/returnDocument';
import { returnOf } from '#/trade/purchase/return/returnLines';
import { saveBackOrder } from '#/trade/purchase/return/returnService';
import { atRandom, type Random } from '#test/atRandom';
import { answerWith, bindPlainSession } from '#test/wire';

/** All goods of a random receipt go back, after their lots were chosen and their quantities typed and corrected. */

/** Milk in boxes and bottles, or cheese whose pieces have a weight of their own. Some of it was free. */
function receivedLine({ pick }: Random, orderDetailNum: number): ReceiveOrderLine {
  const isCheese = pick([true, false]);
  const [itemUnit, itemUseUnit] = isCheese ? ['公斤', '只'] : ['瓶', pick(['箱', '瓶'])];
  const itemUseRate = isCheese ? pick([0.26, 3.1]) : itemUseUnit === '箱' ? 24 : 1;
  const itemUseQty = itemUseRate === 24 ? pick([2, 0.417]) : 3;
  const itemPrice = pick([0, 0.335, 1 / 3, 12.345]);
  // The back office may leave out the rate of free goods.
  const gift = (itemPresentUnit: string, rate: number) => ({
    ...{ itemPresentUseQty: 2, itemPresentUnit, itemPresentQty: product(2, rate) },
    itemPresentUseRate: pick([undefined, rate]),
  });
  return {
    ...{ orderDetailNum, itemNum: isCheese ? 1 : 2, itemCode: '', itemName: '', itemCostMode: '手工指定' },
    ...{ itemUnit, itemUseUnit, itemUseRate, itemUseQty, itemQty: baseQtyWith({ itemUseRate }, itemUseQty) },
    ...{ itemPrice, itemUsePrice: product(itemPrice, itemUseRate) },
    ...(isCheese && { itemAssistUnit: '只' }),
    ...pick([{}, gift(itemUnit, 1), gift(itemUseUnit, itemUseRate)]),
  };
}

const amounts = (lines: readonly ReturnOrderLine[]) =>
  [1, 2].map((itemNum) => {
    const own = lines.filter((line) => line.itemNum === itemNum);
    return {
      paid: round(sum(own.map(({ itemQty }) => itemQty)), 4),
      free: sum(
        own.map((line) => line.itemPresentQty ?? product(line.itemPresentUseQty || 0, line.itemPresentUseRate || 0)),
      ),
      money: sum(own.map(bookedMoney)),
    };
  });

test('what was received goes back as it came, from whatever lots', () =>
  atRandom(300, async (random) => {
    const { pick } = random;
    bindPlainSession({
      setting: { enableAssistUnit: pick([true, false]), enableInventoryLnDetailRate: pick([true, false]) },
    });
    const details = [7, 8, 9].slice(0, pick([1, 3])).map((number) => receivedLine(random, number));
    const order = returnOf({ orderFid: 'PI1', details } as ReceiveOrder, '');
    let state = { order };
    for (const line of order.details) {
      const isLotLine = pick([true, false]);
      const lot: LotRecord = {
        itemNum: line.itemNum,
        lotNumber: 'A',
        lotAmount: pick([0, 5]),
        lotUseUnit: pick([line.itemUnit, line.itemUseUnit]),
        lotRate: pick([0, 1, 20]),
        lotCostPrice: 99,
      };
      const fromLot = isLotLine ? returnedFromLot(order, line, lot) : line;
      const subject = { kind: 'purchaseReturn', isLotLine, isSettled: true } as const;
      const typed = pick([[], [1, 0, fromLot.itemUseQty]]).reduce(
        (now, useQty) => changeLine(now, { useQty }, subject).line,
        fromLot,
      );
      state = purchaseBackSlice.reducer(state, purchaseBackSlice.actions.setOrderItem({ ...typed, confirmed: true }));
    }
    const requests = answerWith(() => ({ body: { code: 0, content: { orderFid: 'PR1' } } }));
    await saveBackOrder(state.order);
    expect(amounts(JSON.parse(String(requests[0]!.body)).details)).toEqual(amounts(details));
  }));
