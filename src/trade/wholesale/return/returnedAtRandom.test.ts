import { unusualIn } from '#/documents/unusual';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { LotRecord } from '#/services/goods/records';
import { findLot, unitsOf, withLotUnit } from '#/services/goods/units';
import { round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { lotToReturn, returnedAs, type WholesaleReturn } from '#/trade/wholesale/return/returnDocument';
import { soldAmounts } from '#/trade/wholesale/return/returnKind';
import { getWholesaleReturn, saveWholesaleReturn } from '#/trade/wholesale/return/wholesaleBackService';
import { createWholesaleReturnLine, wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { changeSold, soldFromLot } from '#/trade/wholesale/sale/saleLines';
import { createSaleLine, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { savedLine } from '#/trade/wholesale/wholesaleService';
import { complete } from '#backoffice/documentFields';
import { atRandom, type Random } from '#test/atRandom';
import { editLine } from '#test/editLine';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/** Clients bring goods back, which are typed in other units and from other lots, and corrected. */

const common = { itemWholesalePrice: 2.345, itemWholesaleUnit: '箱', itemInventoryUnit: '件', itemInventoryRate: 24 };
const apples = { ...common, itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '公斤', itemWholesaleRate: 15 };
const pears = { ...common, itemNum: 2, itemCode: '2', itemName: '梨', itemUnit: '个', itemWholesaleRate: 18 };
const cheese = { ...apples, itemNum: 3, itemName: '奶酪', itemAssistUnit: '块', itemAssistRate: 0.26 };
const GOODS: WholesaleGoods[] = [apples, { ...pears, itemCostMode: '手工指定' }, cheese];
/** Nothing is left of the last lot, so only its number counts. */
const LOTS = [
  { itemNum: 2, lotNumber: 'A', lotAmount: 500, lotUseUnit: '箱', lotRate: 20, lotCostPrice: 1.7 },
  { itemNum: 2, lotNumber: 'B', lotAmount: 30, lotUseUnit: '个', lotRate: 1, lotCostPrice: 3 },
  { itemNum: 2, lotNumber: 'C', lotAmount: 0, lotUseUnit: '箱', lotRate: 18, lotCostPrice: 3 },
] as LotRecord[];
const isByLot = ({ itemNum }: { itemNum: number }): boolean => itemNum === pears.itemNum;

const head = { ...wholesaleBackSlice.initialState.order, branchNum: 2, storehouseNum: 21, clientFid: 'C001' };

/** Sells goods in any unit, at the usual price or a typed one, with free ones or only these. */
function soldLine(goods: WholesaleGoods, { pick }: Random): WholesaleLine {
  const { setting, user } = getSession();
  const line = createSaleLine(goods, setting, user);
  const useQty = pick(goods === cheese ? [1, 50, 0] : [1, 5, 0.5, 7.1, 9.967, 0]);
  const price = pick([{}, { usePrice: 9.99 }, { price: 1.33 }, useQty ? { money: 29.99 } : {}]);
  const presentUseQty = pick([0, 0.5, 2]) || (useQty ? 0 : 1);
  const [unit, presentUnit] = [pick(unitsOf(goods, setting)), pick(unitsOf(goods, setting))];
  const inLot = isByLot(goods) ? soldFromLot(line, pick(LOTS)) : line;
  return changeSold(inLot, { unit, useQty, ...price, presentUnit, presentUseQty }).line;
}

/** Opens a line of a return, and chooses units and lots, or types what its fields show. */
async function walk(line: WholesaleLine, goods: WholesaleGoods, wholesaleOrderFid: string, random: Random) {
  const { pick } = random;
  const document = { get: () => ({ order: { ...head, wholesaleOrderFid } }) } as WholesaleReturn;
  const editor = editLine(line, returnedAs(line, { wholesaleOrderFid }, { goods, isLotLine: isByLot(goods) }));
  const { now, type, change, chooseUnit } = editor;
  for (const step of [1, 2, 3].map(() => pick(['lot', 'unit', 'useQty', 'qty', 'free'] as const))) {
    if (step === 'useQty') type(step, now().itemUseQty);
    if (step === 'qty') type(step, now().itemQty);
    if (step === 'free') type('presentUseQty', now().itemPresentUseQty);
    if (step === 'lot' && isByLot(goods)) change.lot((await lotToReturn(document, now(), pick(LOTS)))!);
    const lot = findLot(LOTS, goods.itemNum, now().itemLotNumber);
    if (step === 'unit') chooseUnit(withLotUnit(unitsOf(goods, getSession().setting), lot, true), random);
  }
  return editor;
}

const figuresOf = (line: WholesaleLine) => ({
  paid: round(line.itemQty, 4),
  free: round(line.itemPresentQty ?? 0, 4),
  price: round(line.itemPrice, 8),
  money: bookedMoney(line),
});
const shownOf = (line: WholesaleLine) => ({
  ...figuresOf(line),
  quantity: [line.itemUseQty, line.itemUseUnit],
  usePrice: round(line.itemUsePrice, 6),
  gift: [line.itemPresentUseQty, line.itemPresentUnit],
});

/** Returns some goods, in an account set with random settings. */
function anyGoods({ pick }: Random): WholesaleGoods {
  const [enableAssistUnit, enableInventoryLnDetailRate] = [pick([true, false]), pick([true, false])];
  const { setting, ...session } = getSession();
  const own = { enableAssistUnit, enableInventoryLnDetailRate, allowChangeQty: true };
  bindPlainSession({ ...session, setting: { ...setting, ...own } });
  return pick(GOODS);
}

test('what was sold goes back once, at the price that was paid and with its free goods, in any unit and lot', () => {
  const { world } = openBackOffice();
  return atRandom(300, async (random) => {
    const goods = anyGoods(random);
    const sold = soldLine(goods, random);
    const order = { ...head, wholesaleOrderFid: 'WO1', details: [savedLine(sold)] };
    const { orderFid } = world.documents('saleReturn').save(complete(order, world));
    const [line] = (await getWholesaleReturn(String(orderFid))).details;
    const { now, type, problem } = await walk(line!, goods, order.wholesaleOrderFid, random);
    if (sold.itemQty && random.pick([true, false])) {
      const { itemUseRate, itemPresentUseQty } = now();
      type('useQty', 0.1);
      type('presentUseQty', itemPresentUseQty);
      type('useQty', sold.itemQty / itemUseRate);
    }
    expect([figuresOf(now()), problem()]).toEqual([figuresOf(sold), undefined]);
    const warned = (line: WholesaleLine) =>
      unusualIn([line], { expected: soldAmounts({ details: [sold] }) }).some(Boolean);
    expect([warned(now()), warned({ ...now(), itemQty: now().itemQty + 1 })]).toEqual([false, true]);
  });
});

test('goods without a sale are returned as they are shown, and are the same when the return is opened again', () => {
  openBackOffice();
  return atRandom(200, async (random) => {
    const { pick } = random;
    const goods = anyGoods(random);
    const { setting, user } = getSession();
    const { now, type } = await walk(createWholesaleReturnLine(goods, setting, user), goods, '', random);
    type('useQty', pick([1, 0.417, 12.5, 30]));
    type('presentUseQty', pick([0, 0.417, 2]));
    type(pick(['price', 'usePrice', 'money']), pick([1.33, 29.99]));
    const stored = async (line: WholesaleLine) => {
      const { orderFid } = await saveWholesaleReturn({ ...head, details: [line] });
      return (await getWholesaleReturn(orderFid)).details[0]!;
    };
    const opened = await stored(now());
    expect(shownOf(opened)).toEqual(shownOf(now()));
    expect(shownOf(await stored(opened))).toEqual(shownOf(now()));
    const again = editLine(opened, returnedAs(opened, head, { goods, isLotLine: isByLot(goods) }));
    again.type('useQty', opened.itemUseQty);
    again.type('presentUseQty', opened.itemPresentUseQty);
    expect(shownOf(again.now())).toEqual(shownOf(now()));
  });
});
