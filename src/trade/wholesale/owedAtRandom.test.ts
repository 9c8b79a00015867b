import { inCommonForm, type PrintableOrder, type TPrintOrderType } from '#/devices/printing/printedOrder';
import { soldTotal } from '#/devices/printing/receiptText';
import { orderStatistic } from '#/services/documents/statistics';
import type { OrderLine } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { goodsOfBooking } from '#/trade/wholesale/booking/bookingGoods';
import { bookedAs } from '#/trade/wholesale/booking/bookingLines';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { answerOpening, approval } from '#/trade/wholesale/claim/answer';
import { changeClaimed } from '#/trade/wholesale/claim/claimRules';
import { decisionOn } from '#/trade/wholesale/claim/lineDecision';
import { offerOfSale } from '#/trade/wholesale/claim/newClaim';
import { createInnerOrder, getInnerOrders } from '#/trade/wholesale/claim/whsInnerOrderService';
import { changeSold } from '#/trade/wholesale/sale/saleLines';
import { saleOfBooking } from '#/trade/wholesale/sale/saleOfBooking';
import { getSaleOrder, getSaleOrders, saveSaleOrder } from '#/trade/wholesale/sale/saleService';
import { createWholesaleLine, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import {
  getClientBalance,
  getWholesaleOrder,
  getWholesaleOrders,
  saveWholesaleBooking,
} from '#/trade/wholesale/wholesaleService';
import { atRandom, type Random } from '#test/atRandom';
import { editLine } from '#test/editLine';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/** A client orders goods at random, gets them in one or two deliveries, and claims a part of the last one back. */

const moneyOf = (lines: readonly OrderLine[]): number => orderStatistic(lines).money;
const onPaper = (order: PrintableOrder, kind: TPrintOrderType): number =>
  Number(soldTotal(inCommonForm(order, kind).details));

/** Orders some of the goods in any unit, at their own price or a typed one. */
async function orderedLines(
  order: typeof bookingSlice.initialState.order,
  chosen: { itemNum: number }[],
  random: Random,
) {
  const { pick } = random;
  const { setting, user } = getSession();
  return (await goodsOfBooking(order, chosen)).map((of): WholesaleLine => {
    const editor = editLine(createWholesaleLine(of, setting, user), bookedAs(of));
    editor.chooseUnit(unitsOf(of, setting), random);
    editor.type('useQty', pick([0.5, 1, 7.3]));
    if (pick([true, false])) editor.type('qty', pick([2.617, 5, 24]));
    if (pick([true, false])) editor.type(pick(['usePrice', 'money']), pick([9.99, 33.33]));
    return editor.now();
  });
}

test('what a client is charged and gets back is the same on every page, on paper and in its balance', () => {
  const { world } = openBackOffice();
  const sold = world.goods.filter(({ itemType, itemCostMode }) => itemType === 1 && itemCostMode !== '手工指定');
  const { user, unionUser, login } = getSession();
  const client = { clientFid: 'C001', branchNum: 2 };
  const balance = async () => (await getClientBalance(client)).clientBranchBalance!;
  return atRandom(60, async (random) => {
    const { pick } = random;
    bindPlainSession({ user, unionUser, login, setting: { enableAssistUnit: pick([true, false]) } });
    const head = { ...bookingSlice.initialState.order, ...client, storehouseNum: 21 };
    const details = await orderedLines(head, [...new Set([pick(sold), pick(sold), pick(sold)])], random);
    const { orderFid } = await saveWholesaleBooking({ ...head, details }, true);
    const [listed] = await getWholesaleOrders({ orderFid });
    expect(listed!.orderTotalMoney).toBe(moneyOf(details));

    const begun = await balance();
    const sales: number[] = [];
    let last = '';
    for (const share of pick([[1], [0.5, 1]])) {
      const { order } = saleOfBooking(await getWholesaleOrder(orderFid!), { goods: [], userName: '', scans: false });
      const part = (line: WholesaleLine) => round(quotient(product(line.itemQty, share), line.itemUseRate), 3);
      const lines = order.details.map((line) => (share < 1 ? changeSold(line, { useQty: part(line) }).line : line));
      last = (await saveSaleOrder({ ...order, details: lines }, true)).orderFid;
      const [row] = await getSaleOrders({ orderFid: last });
      const sale = await getSaleOrder(last);
      const money = moneyOf(lines);
      expect([row!.orderTotalMoney, moneyOf(sale.details), onPaper(sale, 'WHOLESALE_SALE')]).toEqual([
        money,
        money,
        money,
      ]);
      sales.push(money);
    }
    expect(await balance()).toBeCloseTo(begun - sum(sales), 5);

    const offer = offerOfSale(await getSaleOrder(last)).order;
    const claimed = offer.whsInnerOrderDetails.map((line) => changeClaimed(line, { useQty: line.itemUseQty / 2 }).line);
    const form = { ...offer, innerOrderReason: '少发', whsInnerOrderDetails: claimed };
    const { innerOrderFid } = await createInnerOrder(form, true);
    const answer = await answerOpening(innerOrderFid).read();
    const back = moneyOf(answer.order.whsInnerOrderDetails.map(decisionOn));
    const owed = await balance();
    await approval.send({ ...answer, storehouseNum: 21 });
    const [approved] = await getInnerOrders({ orderFid: innerOrderFid });
    expect([approved!.orderTotalMoney, approved!.innerOrderAuditTotalMoney]).toEqual([back, back]);
    expect(await balance()).toBeCloseTo(owed + back, 5);
  });
});
