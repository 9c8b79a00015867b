import { quantityIn } from '#/services/documents/quantityText';
import { inUnit } from '#/services/goods/units';
import { difference, product, quotient, sum, toMultiple } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { stockWord } from '#/trade/requisition/centreStockText';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { createParamsByOrder } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, type RequestOrderLine, requestedQty, requestMoney } from '#/trade/requisition/requestLine';
import type { CheckEntry, SaveAnswer } from '#/trade/requisition/requestOrderService';
import { fitCount } from '#/trade/requisition/requestQuantity';
import { quantityRules } from '#/trade/requisition/requisition';

type Lines = RequestOrderLine[];
type Change = (lines: Lines, entries: readonly CheckEntry[], cart: Cart) => Lines | Promise<Lines>;

/** The text of a failed check, and the change that it proposes. */
export interface CheckRule {
  message: string;
  /** Returns the texts below the name of an entry, or nothing to leave the entry out. */
  facts?: (entry: CheckEntry, line: RequestOrderLine | undefined) => string[] | undefined;
  /** Returns the lines after the proposed change, to show their money. */
  preview?: (lines: Lines, entries: readonly CheckEntry[], cart: Cart) => Lines;
  /** Lets the user leave out entries. */
  ticks?: boolean;
  /** Changes the lines when the user presses "确定". Without it the requisition is sent as it is. */
  change?: Change;
  /** Continues the save after the change. Otherwise the user checks the new lines first. */
  goesOn?: boolean;
  /** Shows "否", which sends the lines unchanged, in place of "取消", which ends the save. */
  refusalGoesOn?: boolean;
}

const entryOf = (entries: readonly CheckEntry[], { itemNum }: RequestOrderLine) =>
  entries.find((entry) => entry.itemNum === itemNum);

const without = (lines: Lines, entries: readonly CheckEntry[]): Lines =>
  lines.filter((line) => !entryOf(entries, line));

/** Returns the line with another quantity and its policy price. */
const recounted = (line: RequestOrderLine, count: number, { policy }: Cart): RequestOrderLine =>
  count === line.count ? line : atRequestPolicyPrice({ ...line, count }, policy, getSession().setting);

const raised = (lines: Lines, entries: readonly CheckEntry[], cart: Cart): Lines =>
  lines.map((line) => {
    const multiple = entryOf(entries, line)?.itemLastQty ?? 0;
    return multiple > 0
      ? { ...recounted(line, toMultiple(line.count, multiple, 'up'), cart), dcmRequestMultiple: multiple }
      : line;
  });

/**
 * Cuts the lines to the allowed quantities. Lines of one product share the allowed quantity, which is in the unit of
 * the first line. Multiples stay whole, as the next check would raise the others again. Lines without an allowed quantity
 * in the reply stay as they are. Where the account set doesn't check stock, a line cut to 0 stays, as it holds the
 * quantity that the shop first asked for.
 */
const capped = (lines: Lines, entries: readonly CheckEntry[], cart: Cart): Lines => {
  const taken = new Map<CheckEntry, number>();
  return lines.flatMap((line) => {
    const entry = entryOf(entries, line);
    if (entry?.suggestUseQty === undefined) return [line];
    const { suggestUseQty, centerInventoryUseQty } = entry;
    const first = lines.find(({ itemNum }) => itemNum === line.itemNum)!;
    const inBase = (count: number) => requestedQty({ ...first, count });
    const before = taken.get(entry) ?? 0;
    const left = inUnit(difference(inBase(suggestUseQty), before), line.itemUseRate);
    const count = Math.min(line.count, fitCount(line, left, quantityRules(cart, line), 'down'));
    taken.set(entry, sum([before, requestedQty({ ...line, count })]));
    const stock = centerInventoryUseQty !== undefined && { centerInventoryQty: inBase(centerInventoryUseQty) };
    if (count > 0) return [{ ...recounted(line, count, cart), ...stock }];
    return getSession().setting.inItemNoCheckCenterInventory ? [{ ...line, count: 0 }] : [];
  });
};

const repriced = (lines: Lines, entries: readonly CheckEntry[]): Lines =>
  lines.map((line) => {
    const { requestUsePrice, requestCost } = entryOf(entries, line) ?? {};
    if (requestUsePrice === undefined) return line;
    const isTwice = lines.some((other) => other.itemNum === line.itemNum && other.itemUseRate !== line.itemUseRate);
    const itemUsePrice = isTwice && requestCost ? product(requestCost, line.itemUseRate) : requestUsePrice;
    return { ...line, itemUsePrice, itemPrice: requestCost ?? line.itemPrice };
  });

/** Adds required goods with their smallest quantity, or with that of the request batch. */
const addBound =
  (byBatch: boolean): Change =>
  async (lines, entries, cart) => {
    const goods = await offeredGoods(entries, createParamsByOrder(cart));
    const { setting } = getSession();
    const all = [...lines];
    for (const item of goods.values()) {
      const asked = entries.find(({ itemNum }) => itemNum === item.itemNum);
      const line = byBatch
        ? createRequestLine({ ...item, count: asked ? (asked.boundUseQty ?? 0) : 1 })
        : createRequestLine(item, true);
      const priced = atRequestPolicyPrice(line, cart.policy, setting);
      const at = all.findIndex(({ itemCode }) => itemCode === item.itemCode);
      if (at < 0) all.unshift(priced);
      else all[at] = priced;
    }
    return all;
  };

export const requisitionMoney = (lines: Lines): number => sum(lines.map(requestMoney));

const last = (quantity: string | number, date = '') => [
  $t({ defaultMessage: '上次要货数量：{quantity}' }, { quantity }),
  $t({ defaultMessage: '上次要货时间：{date}' }, { date }),
];

function limits(entry: CheckEntry, { itemUseUnit }: RequestOrderLine): string[] {
  const { requestCenterInvenoryIgnore, showCenterInventoryName } = getSession().setting;
  const { upperUseQty, centerInventoryUseQty: stock, hasRequestUseQty, suggestUseQty } = entry;
  const isStockShown = stock !== undefined && (showCenterInventoryName || !requestCenterInvenoryIgnore);
  return [
    $t({ defaultMessage: '每日上限：{quantity}' }, { quantity: quantityIn(upperUseQty, itemUseUnit) }),
    isStockShown &&
      $t(
        { defaultMessage: '中心库存：{stock}' },
        { stock: showCenterInventoryName ? stockWord(stock) : quantityIn(stock, itemUseUnit) },
      ),
    $t({ defaultMessage: '已要货：{quantity}' }, { quantity: quantityIn(hasRequestUseQty, itemUseUnit) }),
    $t({ defaultMessage: '可要货：{quantity}' }, { quantity: quantityIn(suggestUseQty, itemUseUnit) }),
  ].filter((fact) => fact !== false);
}

const names = () => [];

/** Rules by the name of the failed check. */
export const orderRules = (): Record<string, CheckRule> => ({
  必定货商品校验失败: {
    message: $t({ defaultMessage: '下列商品必选，是否自动调整要货数量' }),
    facts: names,
    change: addBound(false),
  },
  要货周期必订货校验失败: {
    message: $t({ defaultMessage: '下列商品必选，是否自动调整要货数量' }),
    facts: names,
    change: addBound(true),
  },
  要货范围校验失败: {
    message: $t({ defaultMessage: '下列商品不在要货范围内, 是否清除' }),
    facts: names,
    preview: without,
    change: without,
  },
  加单时间校验失败: {
    message: $t({ defaultMessage: '下列商品不在加单时间范围内，是否清除' }),
    facts: names,
    preview: without,
    change: without,
  },
  重复商品校验失败: {
    message: $t({ defaultMessage: '下列商品今日已要过货' }),
    facts: ({ itemCenterQty = 0, itemLastDate }, line) =>
      line && last(quantityIn(itemCenterQty, line.itemUseUnit), itemLastDate),
    goesOn: true,
  },
  重复商品校验失败V2: {
    message: $t({ defaultMessage: '下列商品重复要货，是否继续' }),
    facts: (_, line) => line && [],
    goesOn: true,
  },
  已存在必定货商品校验失败: {
    message: $t({ defaultMessage: '下列必订商品已要过货，是否剔除勾选商品' }),
    facts: ({ itemLastQty = 0, itemLastDate }, line) =>
      line && last(quantityIn(quotient(itemLastQty, line.itemUseRate || 1), line.itemUseUnit), itemLastDate),
    preview: without,
    ticks: true,
    change: without,
    goesOn: true,
    refusalGoesOn: true,
  },
  订购基数校验失败: {
    message: $t({ defaultMessage: '部分商品的要货数量不满足订购基数，是否自动调整' }),
    facts: ({ itemLastQty = 0 }, line) =>
      line && [
        $t({ defaultMessage: '要货数量：{quantity}' }, { quantity: quantityIn(line.count, line.itemUseUnit) }),
        $t({ defaultMessage: '订购基数：{multiple}' }, { multiple: itemLastQty }),
        $t(
          { defaultMessage: '调整后：{quantity}' },
          { quantity: quantityIn(toMultiple(line.count, itemLastQty, 'up'), line.itemUseUnit) },
        ),
      ],
    preview: raised,
    change: raised,
  },
  换算率校验失败: {
    message: $t({ defaultMessage: '以下商品换算率发生改变，请重新添加' }),
    facts: names,
    preview: without,
    change: without,
  },
});

/** Rules by the answer to a save. */
export const saveRules = (msg = ''): Partial<Record<SaveAnswer, CheckRule>> => ({
  overLimit: {
    message: $t({ defaultMessage: '下列商品超过每日上限或者中心库存，是否自动调整' }),
    facts: (entry, line) => line && limits(entry, line),
    preview: capped,
    change: capped,
  },
  repriced: { message: msg, change: repriced },
});
