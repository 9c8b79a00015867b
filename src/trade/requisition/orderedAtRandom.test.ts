import { createDocument } from '#/documents/documentStore';
import { unitsOf } from '#/services/goods/units';
import { round, sum, toMultiple } from '#/services/numbers/round';
import { features } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { type Cart, cartSlice, isLine, numbered } from '#/trade/requisition/cart';
import { copyRequisition } from '#/trade/requisition/copyRequisition';
import { kitLines, orderedCount } from '#/trade/requisition/kits';
import { pricedLine, requestLineInUnit } from '#/trade/requisition/lineEdit';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { requestLimits } from '#/trade/requisition/requestLimits';
import {
  createRequestLine,
  orderedRequestLine,
  type RequestGoods,
  type RequestOrderLine,
  requestedQty,
  requestMoney,
  withUseUnit,
} from '#/trade/requisition/requestLine';
import { saveRequisition } from '#/trade/requisition/requestOrderService';
import { allowedCount, centreStock, FORCED, isMore, scannedCount } from '#/trade/requisition/requestQuantity';
import { putLines, quantityRules, type Requisition } from '#/trade/requisition/requisition';
import { requisitionOpening } from '#/trade/requisition/savedRequisition';
import { atRandom, type Random } from '#test/atRandom';
import { answerWith, bindPlainSession } from '#test/wire';

/**
 * Goods are ordered at random: in the list, by scans, in the editor and as parts of a kit. Each line costs what it would
 * if it had been ordered at once, and stays the same when it is saved, opened and copied.
 */

const someSetting = ({ pick }: Random): Partial<Setting> => ({
  requestOrderIntegerOnly: pick([true, false]),
  inItemNoCheckCenterInventory: pick([false, false, true]),
  requestNotOverCenterStock: pick([true, false]),
  requestAssembleItem: pick([true, false]),
  enableAssistUnit: pick([true, false]),
  requestOrderNotAllowBasicUnit: pick([true, false]),
  requestOrderAmountLower: pick([0, 0, 3]),
  requestOrderAmountUpper: pick([0, 0, 50]),
  transferPriceRounding: pick([true, false]),
  transferPriceRoundTo: pick(['角', '元', '分'] as const),
  transferPriceRoundType: pick(['四舍五入', '舍零', '舍入'] as const),
  transferPriceRoundFrom: pick([0, 10]),
});

const someGoods = ({ pick }: Random, itemNum: number): RequestGoods => ({
  itemNum,
  itemCode: String(itemNum),
  itemName: `商品${itemNum}`,
  itemUnit: '个',
  itemTransferUnit: pick(['箱', '箱', '个']),
  itemTransferRate: pick([24, 6, 2.5, 1]),
  itemBranchTransferPrice: pick([0.8641, 10, 100 / 6, 0, undefined]),
  itemAssistUnit: pick([undefined, undefined, '袋']),
  itemAssistRate: pick([3, 0.7]),
  dcmRequestMultiple: pick([undefined, 0, 2, 6, 0.5]),
  itemRequestLowerLimit: pick([undefined, 0, 10, 48]),
  itemRequestUpperLimit: pick([undefined, 0, 100, 250]),
  itemCenterInventoryQty: pick([undefined, 1000, 100, 10, 0, -3]),
  noStockNoRequest: pick([false, true]),
  requestOverCenterInventoryQty: pick([false, false, true]),
  boundGood: pick([false, false, true]),
});

const kit: RequestGoods = { itemNum: 9, itemCode: '9', itemName: '礼盒', itemUnit: '盒', itemType: 6 };

type Way = (cart: Requisition, line: RequestOrderLine, goods: RequestGoods, random: Random) => void;

const QUANTITIES = [0, 1, 5, 7.5, 0.417, 12, 3000];

/** Returns the line after a press on plus or minus, or after a typed number. */
function stepped(cart: Requisition, line: RequestOrderLine, { pick }: Random): RequestOrderLine {
  const kind = pick(['add', 'subtract', 'input'] as const);
  const step = (kind === 'add' ? 1 : -1) * (line.dcmRequestMultiple || 1);
  const wanted = kind === 'input' ? pick(QUANTITIES) : Math.max(0, sum([line.count, step]));
  const allowed = allowedCount(line, wanted, kind, quantityRules(cart.get(), line));
  return typeof allowed === 'string' ? line : { ...line, count: allowed.count };
}

const ways: Record<string, Way> = {
  list: (cart, line, _, random) => putLines(cart, stepped(cart, line, random)),
  kit(cart, line, goods, random) {
    const parts = kitLines({ kit, parts: [goods] }, line, cart.get());
    putLines(
      cart,
      parts.map((part) => stepped(cart, part, random)),
    );
  },
  scan(cart, line, _, { pick }) {
    const typed = line.count ? pick([undefined, ...QUANTITIES]) : undefined;
    putLines(cart, { ...line, count: scannedCount(line, quantityRules(cart.get(), line), typed).count });
  },
  unitOfScan(cart, line, goods, { pick }) {
    const unit = pick(unitsOf(goods, getSession().setting));
    if (unit && line.count) putLines(cart, withUseUnit(line, unit));
  },
  editor(cart, line, goods, random) {
    const { setting } = getSession();
    const units = unitsOf(goods, setting);
    let changed = line;
    for (const unit of [random.pick(units), random.pick(units)]) {
      changed = pricedLine(stepped(cart, changed, random), cart.get());
      const inUnit = unit && requestLineInUnit(changed, unit, cart.get());
      if (typeof inUnit === 'object') changed = inUnit;
    }
    const isPricedAnew = changed.itemPrice !== line.itemPrice;
    putLines(cart, isPricedAnew ? atRequestPolicyPrice(changed, cart.get().policy, setting) : changed);
  },
};

const heldOf = (cart: Requisition, { itemNum }: RequestGoods) =>
  cart.get().details.filter((line) => line.itemNum === itemNum);

/** What a shop reads of a line. */
const shown = (line: RequestOrderLine) => ({
  itemNum: line.itemNum,
  quantity: [line.count, line.itemUseUnit, requestedQty(line)],
  price: line.itemUsePrice && round(line.itemUsePrice, 4),
  money: requestMoney(line),
  least: round(line.requestLowerLimit ?? 0, 6),
});
const orderOf = (cart: Cart) => ({
  lines: cart.details.map(shown),
  ofKit: orderedCount(cart, createRequestLine(kit)),
});

/** Answers as a back office that keeps the saved requisition. Returns what it keeps. */
function keepOrders(goods: RequestGoods[], policies: unknown[]) {
  const kept: { order?: Record<string, unknown> } = {};
  answerWith(({ url, body }) => {
    const reply = (content: unknown) => ({ body: { code: 0, content } });
    if (url.includes('findPolicy')) return reply(policies);
    if (url.includes('findShort')) return reply(goods);
    if (url.includes('/read/')) return reply(kept.order);
    if (!url.includes('saveOrUpdate')) return reply([]);
    const { details, ...head } = JSON.parse(String(body));
    kept.order = { ...head, orderState: 1, orderFid: 'YH1', requestDetails: details };
    return reply({ requestOrderFid: 'YH1' });
  });
  return kept;
}

test('what is shown is ordered within its limits, and is the same when it is saved, opened and copied', () =>
  atRandom(200, async (random) => {
    const { pick } = random;
    const user = { privileges: ['要货单制单'], bookCode: '10001' };
    bindPlainSession({ setting: someSetting(random), user });
    jest.replaceProperty(features, 'unitLowerLimit', pick([[], [user.bookCode]]));
    const { setting } = getSession();
    const known = [1, 2, 3].map((itemNum) => someGoods(random, itemNum));
    const tier = { minQty: pick([0, 24]), itemPolicyPrice: pick([0.5, 8]), policyNo: 'P1', limitQty: pick([0, 40]) };
    const tiers = pick([[], [{ itemNum: 1, ...tier, saleQty: 0 }]]);
    const policy = new Map([[1, tiers]]);
    // Only merged orders name a product twice.
    const merged = requestLimits(known[1]!, setting);
    const inUnits = pick([[], unitsOf(merged, setting)]).map((unit) => withUseUnit(createRequestLine(merged), unit));
    const cart = createDocument<Cart>(cartSlice, 'cart', {
      ...cartSlice.initialState,
      requestOrderType: pick([undefined, undefined, 1, FORCED]),
      policy,
      details: numbered(inUnits.map((line) => atRequestPolicyPrice({ ...line, count: 6 }, policy, setting))),
    });
    const isFree = cart.get().requestOrderType === FORCED;
    const isChecked = !setting.inItemNoCheckCenterInventory;
    for (let i = 0; i < 8; i += 1) {
      const goods = requestLimits(pick(known), setting);
      const before = pick(heldOf(cart, goods)) ?? createRequestLine(goods);
      const way = pick(Object.keys(ways));
      ways[way]!(cart, before, goods, random);
      const line = cart.get().details.find(isLine(before));
      if (!line) continue;
      const atOnce = atRequestPolicyPrice(orderedRequestLine(goods, line), policy, setting);
      expect(shown(line)).toEqual(shown(atOnce));
      if (way !== 'list' || line.count === before.count || isFree || heldOf(cart, goods).length > 1) continue;
      const step = line.dcmRequestMultiple || (setting.requestOrderIntegerOnly ? 1 : 0);
      expect(toMultiple(line.count, step, 'half')).toBe(line.count);
      const least = toMultiple(line.requestLowerLimit!, step, 'up');
      const isReachable = !isChecked || !isMore(line, least, line.requestUpperLimit!);
      expect(isReachable && isMore(line, least, line.count)).toBe(false);
      expect(isChecked && isMore(line, line.count, line.requestUpperLimit!)).toBe(false);
      const isCapped = isChecked && !line.boundGood && !line.requestOverCenterInventoryQty;
      expect(isCapped && isMore(line, line.count, centreStock(line))).toBe(false);
      // The shown quantity can be typed again.
      const again = allowedCount(line, round(line.count, 3), 'input', quantityRules(cart.get(), line));
      expect(again).toMatchObject({ count: line.count });
    }
    if (!cart.get().details.length) return;
    const kept = keepOrders(known, tiers);
    await saveRequisition(cart.get(), false);
    const saved = kept.order;
    const opened = await requisitionOpening('YH1').read();
    expect(orderOf(opened)).toEqual(orderOf(cart.get()));
    await saveRequisition(opened, false);
    expect(kept.order).toEqual(saved);
    const copy = await copyRequisition(opened, false);
    expect(orderOf(copy.cart)).toEqual(orderOf(opened));
  }));
