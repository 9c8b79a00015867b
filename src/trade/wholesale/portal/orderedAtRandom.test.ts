import type { AmountChange } from '#/components/input/usePendingAmount';
import { createDocument } from '#/documents/documentStore';
import { exactUseQty } from '#/services/goods/units';
import { product, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { orderGoods, orderLine } from '#/trade/wholesale/booking/booking';
import { ordered, orderedAs, withTips } from '#/trade/wholesale/booking/bookingLines';
import { memberLines } from '#/trade/wholesale/booking/combination';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { cartMoney } from '#/trade/wholesale/portal/cartMoney';
import { reorderedLine } from '#/trade/wholesale/portal/dealerCart';
import { orderUnits } from '#/trade/wholesale/portal/dealerGoods';
import { todaysLine } from '#/trade/wholesale/portal/todaysLines';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { formatItems } from '#/trade/wholesale/wholesalePrices';
import { confirmCheck, entryBounds, heldToBounds, wantedQuantity } from '#/trade/wholesale/wholesaleQuantityRules';
import { getWholesaleOrder, saveWholesaleBooking } from '#/trade/wholesale/wholesaleService';
import { atRandom, type Random } from '#test/atRandom';
import { editLine } from '#test/editLine';
import { openBackOffice, signInAs } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/** A client orders goods at random: by steppers, in the editor, and together with the other parts of a kit. */

const settingOf = ({ pick }: Random) => ({
  wholesaleBookIntegerOnly: pick([true, false]),
  enableAssistUnit: pick([true, false]),
  centerInvenoryIgnore: pick([true, false]),
  wholesaleOrderAmountUpper: pick([0, 30]),
  wholesalePriceRounding: pick([true, false]),
  wholesalePriceRoundTo: '角' as const,
});

/** Goods in boxes, pieces and perhaps baskets. Their limits are in pieces, and not always whole boxes. */
function goodsOf({ pick }: Random, itemNum: number): WholesaleGoods {
  const rate = pick([1, 3, 12]);
  return {
    ...{
      itemNum,
      itemCode: '',
      itemName: `${itemNum}`,
      itemUnit: '个',
      itemWholesaleUnit: '箱',
      itemWholesaleRate: rate,
    },
    ...{ itemAssistUnit: pick([undefined, '筐']), itemAssistRate: 2.5, posItemBaseUnitEnable: true },
    itemWholesaleLowerLimit: pick([0, rate * 2, 5]),
    itemWholesaleMultiple: pick([0, rate, 2, 8]),
    itemWholesaleUpperLimit: pick([0, 50]),
    posItemUpperLimit: pick([0, 0, rate * 40]),
    itemCenterInventoryQty: pick([-3, 0, 5.5, 20, 1000]),
    itemWholesalePrice: pick([2.345, 10]),
    ...{ policyPrice: pick([0, 0.8]), itemWholesaleBillLimit: pick([0, 9]), itemWholesalePolicyLimit: pick([0, 16]) },
  };
}

const TYPED = [0, 0.333, 0.5, 0.667, 1, 2.5, 7, 12, 30, 100];

/** Presses the stepper of a line, or types into it. */
function entered(line: WholesaleLine, kind: AmountChange, typed: number): WholesaleLine {
  const { setting, user } = getSession();
  const bounds = entryBounds(line, setting, user);
  const value = exactUseQty(line);
  const { quantity = value } = heldToBounds(wantedQuantity(kind, typed, value, bounds), value, bounds, line.hasTips);
  return quantity === value ? line : ordered(line, quantity);
}
const pressed = (line: WholesaleLine, { pick }: Random): WholesaleLine =>
  entered(line, pick(['add', 'subtract', 'input']), pick(TYPED));

/** Types a quantity into the editor of a line, perhaps in another unit. What can't be ordered changes nothing. */
function edited(line: WholesaleLine, goods: WholesaleGoods, random: Random): WholesaleLine {
  const { setting, user } = getSession();
  const editor = editLine(line, orderedAs(goods));
  const chooses = () => editor.chooseUnit(orderUnits(line, goods), random);
  const types = () => editor.type('useQty', random.pick(TYPED));
  for (const step of random.pick([[types], [chooses, types], [types, chooses]])) step();
  const typed = editor.now();
  return typeof confirmCheck(typed, goods, setting, user, line) === 'object' ? line : withTips(typed);
}

/** Returns what is wrong with an ordered line. More than a promotion covers is ordered without other limits. */
function faultsOf(line: WholesaleLine, goods: WholesaleGoods) {
  const { setting } = getSession();
  const { itemQty, itemUseQty, hasTips } = line;
  const { itemWholesaleMultiple: multiple, itemWholesaleLowerLimit: least = 0, itemWholesaleUpperLimit: most } = goods;
  const { itemWholesalePrice = 0, policyPrice = 0, itemWholesaleBillLimit: from = 0, itemWholesalePolicyLimit } = goods;
  const reduced = policyPrice && itemQty >= from ? Math.min(itemQty, itemWholesalePolicyLimit || itemQty) : 0;
  const money = sum([product(reduced, policyPrice), product(itemQty - reduced, itemWholesalePrice)]);
  const faults = {
    isNothing: itemQty <= 0,
    isBroken: setting.wholesaleBookIntegerOnly && !Number.isInteger(round(itemUseQty, 6)),
    isNoMultiple: !hasTips && !!multiple && itemQty % multiple > 0,
    isTooMuch: !hasTips && !!most && itemQty > most,
    isTooLittle: !hasTips && itemQty < least,
    exceedsStock: !setting.centerInvenoryIgnore && itemQty > goods.itemInventoryQty!,
    changesWhenTypedAgain: !hasTips && entered(line, 'input', round(itemUseQty, 3)).itemQty !== itemQty,
    costsOther: Math.abs(cartMoney([line]) - money) > 0.006,
  };
  return Object.entries(faults).flatMap(([fault, isThere]) => (isThere ? [{ fault, line, goods }] : []));
}

const shown = (lines: readonly WholesaleLine[]) =>
  lines.map((line) => {
    const { itemNum, itemUseUnit, itemUseQty, itemQty, itemUsePrice } = line;
    return [itemNum, itemUseUnit, round(itemUseQty, 3), itemQty, round(itemUsePrice, 4), cartMoney([line])];
  });

test('what a client orders fits its limits and costs what is shown, and stays so when it is saved, opened and ordered again', () => {
  signInAs(openBackOffice(), '李老板', { userType: 'WHOLESALEUSER', clientFid: 'C001', branchNum: 2 });
  const { user, login } = getSession();
  const { initialState } = bookingSlice;
  return atRandom(300, async (random) => {
    bindPlainSession({ user, login, setting: settingOf(random) });
    const kit = formatItems(
      [1, 2, 3].map((number) => goodsOf(random, number)),
      {},
      getSession().setting,
      user,
    );
    const head = { ...initialState.order, branchNum: 2, clientFid: 'C001' };
    const cart = createDocument(bookingSlice, 'cart', { ...initialState, order: head });
    for (let press = 0; press < 6; press += 1) {
      const lines = memberLines({ main: kit[0]!, members: kit, itemNums: [1, 2, 3] }, cart.get().order);
      const [at, way] = [random.pick([0, 1, 2]), random.pick(['stepper', 'editor', 'kit'])];
      if (way === 'kit')
        orderGoods(
          cart,
          lines.map((line) => pressed(line, random)),
        );
      else orderLine(cart, way === 'editor' ? edited(lines[at]!, kit[at]!, random) : pressed(lines[at]!, random));
    }
    const { order } = cart.get();
    const { details } = order;
    const goodsOfLine = ({ itemNum }: WholesaleLine) => kit[itemNum - 1]!;
    expect(details.flatMap((line) => faultsOf(line, goodsOfLine(line)))).toEqual([]);
    if (!details.length) return;
    const { orderFid } = await saveWholesaleBooking(order, false, true);
    const saved = (await getWholesaleOrder(orderFid!)).details;
    for (const again of [(line: WholesaleLine) => line, reorderedLine, todaysLine])
      expect(shown(saved.map((line) => again(line, goodsOfLine(line))))).toEqual(shown(details));
  });
});
