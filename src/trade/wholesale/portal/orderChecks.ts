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
import { branchIgnoresStock, multipleOf } from '#/trade/wholesale/wholesaleQuantityRules';
import { checkWholesaleBooking, type FailingGoods } from '#/trade/wholesale/wholesaleService';

type OrderCheck = DocumentCheck<BookingState, Press>;

/** Returns the lines to confirm before an audit. Their price is already in the question. */
const follows = ({ order }: BookingState, audit: boolean): Booked => (audit ? { lines: order.details } : {});

/** Asks before an order is sent, and shows its price. */
export const asksWithOrderMoney: OrderCheck = (state, { audit }) =>
  confirmKnowing(shownAmountText(state) ?? $t({ defaultMessage: '请确认是否提交?' }), follows(state, audit), {
    title: actionName($t({ defaultMessage: '订单' }), audit),
  });

/** Asks before a changed order is saved or audited, and shows its price. */
export const asksToSave: OrderCheck = (state, { audit }) => {
  const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
  const question = $t({ defaultMessage: '请确认是否{action}?' }, { action });
  return confirmKnowing(`${cartAmountText(state)}\n${question}`, follows(state, audit), {
    title: actionName($t({ defaultMessage: '批发订单' }), audit),
  });
};

const countsInAssist = ({ itemAssistUnit }: WholesaleLine, { enableAssistUnit }: Setting): boolean =>
  enableAssistUnit && !!itemAssistUnit;

/**
 * Returns the lines reduced to the centre's stock, in quantities that can be ordered. Lines without stock are removed.
 */
export function cutOrderToStock(
  lines: readonly WholesaleLine[],
  failing: readonly FailingGoods[],
  setting: Setting,
): WholesaleLine[] {
  const available = ({ itemNum }: WholesaleLine): number | undefined => {
    const short = failing.find((found) => found.itemNum === itemNum);
    if (!short) return undefined;
    const { itemCenterQty: stock = 0 } = short;
    // The stock of goods with an assist unit is counted in that unit.
    const kept = lines.filter((line) => line.itemNum === itemNum && countsInAssist(line, setting));
    const inAssist = kept.find(({ itemUseUnit, itemAssistUnit }) => itemUseUnit === itemAssistUnit) ?? kept[0];
    return inAssist ? product(stock, rateOf(inAssist)) : stock;
  };
  return cutToStock(lines, {
    available,
    lower: (line, useQty) => (useQty > 0 ? changeBooked(line, { useQty }).line : undefined),
    multiple: (line) => multipleOf(line) || Number(setting.wholesaleBookIntegerOnly),
  });
}

interface CheckRule {
  message: string;
  /** Returns the lines after the user has pressed "确定". */
  change: (lines: readonly WholesaleLine[], failing: readonly FailingGoods[], setting: Setting) => WholesaleLine[];
}

/** The rules by the name of the failed check. With an unknown name the order is sent. */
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

/** Whether the order has to be checked by the back office. */
function isChecked({ branchNum }: BookingState['order']): boolean {
  const { setting } = getSession();
  const ignoresStock =
    setting.centerInvenoryIgnore || branchIgnoresStock(setting, { branchNum }) || setting.wholesaleStockoutOrder;
  return setting.enableWholesaleBookTemplate || !ignoresStock;
}

/** Offers to reduce or remove goods that can't be delivered. The client then checks the order again. */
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
