import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { LotRecord } from '#/services/goods/records';
import { unitsOf, withLotUnit } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { bookedAs } from '#/trade/wholesale/booking/bookingLines';
import { changeClaimed, lineProblem } from '#/trade/wholesale/claim/claimRules';
import { claimOfSale, offerOfSale } from '#/trade/wholesale/claim/newClaim';
import {
  changeSold,
  fromLot,
  lotFor,
  soldAs,
  soldFromLot,
  soldLines,
  typedQuantity,
} from '#/trade/wholesale/sale/saleLines';
import { saleOfBooking } from '#/trade/wholesale/sale/saleOfBooking';
import { createWholesaleLine, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { atRandom, type Random } from '#test/atRandom';
import { editLine } from '#test/editLine';
import { bindPlainSession } from '#test/wire';

/** Random orders are scanned in three parts, and all of each sale goes back. */

const apples = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '公斤', itemWholesalePrice: 2.345 };
const pears = { itemNum: 2, itemCode: '2', itemName: '梨', itemUnit: '个', itemWholesalePrice: 1.1 };
const goods: WholesaleGoods[] = [
  { ...apples, itemWholesaleUnit: '箱', itemWholesaleRate: 15, itemInventoryUnit: '件', itemInventoryRate: 24 },
  { ...pears, itemWholesaleUnit: '箱', itemWholesaleRate: 24, itemCostMode: '手工指定' },
];
/** The boxes of this lot hold less than others. */
const lot = { itemNum: 2, lotNumber: 'A', lotAmount: 500, lotUseUnit: '箱', lotRate: 20 } as LotRecord;

/** Orders some of the goods, at a typed price and with free ones in another unit. */
function orderedLine(of: WholesaleGoods, { pick }: Random): WholesaleLine {
  const { setting, user } = getSession();
  const line = { ...createWholesaleLine(of, setting, user), orderDetailNum: of.itemNum };
  const unit = pick(unitsOf(of));
  const typed = { unit, qty: pick([5, 7.1, 30, 149.5]), usePrice: pick([9.99, 12]) };
  const free = { presentUnit: pick(unitsOf(of)), presentUseQty: pick([0, 0.5, 2]) };
  return changeLine(line, { ...typed, ...free }, bookedAs(of)).line;
}

/** Scans a line of a sale and types how much of it leaves now. */
function scanned(line: WholesaleLine, share: number): WholesaleLine {
  if (!share) return line;
  const found = line.itemNum === lot.itemNum ? soldFromLot(line, lot) : line;
  const { isUnscanned, ...counted } = changeSold(found, { more: 1 }).line;
  const all = line.orderedQty!;
  const wanted = round(quotient(product(all, share), counted.itemUseRate), 3);
  return changeSold(counted, { useQty: typedQuantity(wanted, counted, all, getSession().setting).quantity }).line;
}

/** Returns what of a sale can't go back as it was sold, or could go back twice. */
const stuckOf = (sale: WholesaleSaleOrder): unknown[] =>
  [claimOfSale(sale, sale), offerOfSale(sale)].flatMap(({ order }) =>
    order.whsInnerOrderDetails.flatMap((offered, index) => {
      const { itemUseQty, itemUseUnit, itemPrice, itemPresentUseQty } = sale.details[index]!;
      const typed = { useQty: round(itemUseQty, 3), presentUseQty: itemPresentUseQty };
      const all = changeClaimed(changeClaimed(offered, { useQty: 0.1 }).line, typed).line;
      const twice = changeClaimed(all, { useQty: product(typed.useQty, 2) }).line;
      const isSame = all.itemUseUnit === itemUseUnit && all.itemPrice === itemPrice;
      return isSame && !lineProblem(all) && lineProblem(twice) ? [] : [{ offered, all, problem: lineProblem(all) }];
    }),
  );

const totals = (lines: readonly WholesaleLine[]) =>
  goods.map(({ itemNum }) => {
    const own = lines.filter((line) => line.itemNum === itemNum);
    const total = (field: 'itemQty' | 'itemPresentQty') => round(sum(own.map((line) => line[field])), 4);
    return {
      paid: total('itemQty'),
      free: total('itemPresentQty'),
      prices: [...new Set(own.map((line) => line.itemPrice))],
    };
  });

test('what is ordered is sold once, however many sales it takes, and all of it can go back', () => {
  bindPlainSession();
  return atRandom(300, (random) => {
    const ordered = goods.map((each) => orderedLine(each, random));
    let details = ordered;
    const sold = [random.pick([0, 0.5]), random.pick([0, 0.3]), 1].flatMap((share) => {
      const booking = { clientGradePriceType: 1, details } as WholesaleOrder;
      const { order } = saleOfBooking(booking, { goods, userName: '', scans: true });
      const sale = { ...order, details: soldLines(order.details.map((line) => scanned(line, share))) };
      expect(stuckOf(sale)).toEqual([]);
      details = details.map((line) => {
        const now = sale.details.find(({ itemNum }) => itemNum === line.itemNum)?.itemQty;
        return { ...line, itemSaleQty: sum([line.itemSaleQty, now]) };
      });
      return sale.details;
    });
    expect(totals(sold)).toEqual(totals(ordered));
  });
});

/** Edits an ordered line of a sale: in other units and lots, and by typing what its fields show. */
function edited(line: WholesaleLine, random: Random): WholesaleLine {
  const { pick } = random;
  const of = goods.find(({ itemNum }) => itemNum === line.itemNum)!;
  const isLotLine = of.itemNum === lot.itemNum;
  const { now, type, change, chooseUnit, problem } = editLine(line, soldAs({ goods: of, isLotLine, isSettled: true }));
  for (const step of [1, 2, 3].map(() => pick(['lot', 'unit', 'useQty', 'qty', 'free'] as const))) {
    if (step === 'lot' && isLotLine) change.lot(lotFor(now(), lot), fromLot(lot));
    if (step === 'unit') chooseUnit(withLotUnit(unitsOf(of), now().itemLotNumber ? lot : undefined, true), random);
    if (step === 'useQty') type(step, now().itemUseQty);
    if (step === 'qty') type(step, now().itemQty);
    if (step === 'free') type('presentUseQty', now().itemPresentUseQty);
  }
  expect(problem()).toBeUndefined();
  return now();
}

test('an order is sold as it was agreed, whatever units and lots its goods are sold in', () => {
  bindPlainSession();
  return atRandom(300, (random) => {
    const details = goods.map((each) => orderedLine(each, random));
    const booking = { clientGradePriceType: 1, details } as WholesaleOrder;
    const { order } = saleOfBooking(booking, { goods, userName: '', scans: false });
    const sold = order.details.map((line) => edited(line, random));
    expect(totals(sold)).toEqual(totals(details));
    expect(sold.map(bookedMoney)).toEqual(details.map(bookedMoney));
  });
});
