import { askAboutGoods } from '#/documents/askAboutGoods';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck, Press } from '#/documents/savedKind';
import { actionName } from '#/documents/useDocumentSubmit';
import { cutToStock } from '#/services/documents/cutToStock';
import { quantityChanges } from '#/services/documents/statistics';
import { rateOf } from '#/services/goods/units';
import { product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { changeBooked } from '#/trade/wholesale/booking/bookingLines';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { cartAmountText, shownAmountText } from '#/trade/wholesale/portal/cartMoney';
import { orderingTemplate } from '#/trade/wholesale/portal/dealerGoods';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { branchIgnoresStock } from '#/trade/wholesale/wholesaleQuantityRules';
import { checkWholesaleBooking, type FailingGoods } from '#/trade/wholesale/wholesaleService';

type OrderCheck = DocumentCheck<BookingState, Press>;

/** How many goods are ordered. What they cost stands in the question. */
const follows = ({ order }: BookingState, audit: boolean): Booked => (audit ? { lines: order.details } : {});

/** The question before an order is sent, with what it costs. */
export const asksWithOrderMoney: OrderCheck = (state, { audit }) =>
  confirmKnowing(shownAmountText(state) ?? $t({ defaultMessage: '请确认是否提交?' }), follows(state, audit), {
    title: actionName($t({ defaultMessage: '订单' }), audit),
  });

/** Asks before a changed order is saved or audited, with what it costs. */
export const asksToSave: OrderCheck = (state, { audit }) => {
  const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
  const question = $t({ defaultMessage: '请确认是否{action}?' }, { action });
  return confirmKnowing(`${cartAmountText(state)}\n${question}`, follows(state, audit), {
    title: actionName($t({ defaultMessage: '批发订单' }), audit),
  });
};

const countsInAssist = ({ itemAssistUnit }: WholesaleLine, { enableAssistUnit }: Setting): boolean =>
  enableAssistUnit && !!itemAssistUnit;

/** The lines with no more than the centre has, in quantities that can be ordered. What is left of nothing is taken out. */
export function cutOrderToStock(
  lines: readonly WholesaleLine[],
  failing: readonly FailingGoods[],
  setting: Setting,
): WholesaleLine[] {
  const available = ({ itemNum }: WholesaleLine): number | undefined => {
    const stock = failing.find((found) => found.itemNum === itemNum)?.itemCenterQty ?? undefined;
    // Goods with an assist unit are kept in it.
    const kept = lines.filter((line) => line.itemNum === itemNum && countsInAssist(line, setting));
    const inAssist = kept.find(({ itemUseUnit, itemAssistUnit }) => itemUseUnit === itemAssistUnit) ?? kept[0];
    return stock === undefined || !inAssist ? stock : product(stock, rateOf(inAssist));
  };
  return cutToStock(lines, {
    available,
    lower: (line, useQty) => (useQty > 0 ? changeBooked(line, { useQty }).line : undefined),
    multiple: ({ itemWholesaleMultiple }) => itemWholesaleMultiple || Number(setting.wholesaleBookIntegerOnly),
  });
}

interface CheckRule {
  message: string;
  /** What "确定" makes of the lines. */
  change: (lines: readonly WholesaleLine[], failing: readonly FailingGoods[], setting: Setting) => WholesaleLine[];
}

/** By the name that the back office gives a failed check. One that isn't here lets the order go on. */
const rules = (): Record<string, CheckRule> => ({
  可用库存校验失败: {
    message: $t({ defaultMessage: '下列商品超过可用库存，是否将数量调整成最大可用库存' }),
    change: cutOrderToStock,
  },
  订货模板校验失败: {
    message: $t({ defaultMessage: '下列商品不在订货模板范围内，点击确定后过滤' }),
    change: (lines, failing) => lines.filter((line) => !failing.some(({ itemNum }) => itemNum === line.itemNum)),
  },
});

/** Whether the back office has anything to check. */
function isChecked({ branchNum }: BookingState['order']): boolean {
  const { setting } = getSession();
  const ignoresStock =
    setting.centerInvenoryIgnore || branchIgnoresStock(setting, { branchNum }) || setting.wholesaleStockoutOrder;
  return setting.enableWholesaleBookTemplate || !ignoresStock;
}

/** Goods that can't be delivered are cut or left out when the client agrees, who then looks at the order again. */
export const fitsStockAndTemplate: OrderCheck = async (state) => {
  const { order } = state;
  if (!isChecked(order)) return true;
  const { setting, user } = getSession();
  const { checkType, itemNums } = await checkWholesaleBooking({
    fromClient: true,
    orderFid: order.orderFid || undefined,
    branchNum: order.branchNum,
    storehouseNum: order.storehouseNum,
    itemDepartment: user.appUserDepartment,
    clientRequestTimeFoodId: orderingTemplate(order),
    requestOrderCheckItems: order.details.map((line) => ({
      itemNum: line.itemNum,
      itemRate: line.itemUseRate,
      itemQty: countsInAssist(line, setting) ? line.itemUseQty : line.itemQty,
    })),
  });
  const rule = rules()[checkType];
  if (!rule) return true;
  const details = rule.change(order.details, itemNums, setting);
  if (!(await askAboutGoods(rule.message, quantityChanges(itemNums, order.details, details)))) return false;
  return { doc: { ...state, order: { ...order, details } }, next: 'stop' };
};
