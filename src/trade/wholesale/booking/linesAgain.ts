import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { mayReplace } from '#/documents/unfinished';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { checkWholesaleBooking } from '#/trade/wholesale/wholesaleService';

/** Returns why an order can't be placed again. */
export function againProblem(order: WholesaleOrder, { enableWholesaleBookTemplate }: Setting): string | undefined {
  if (!order.details.length) return $t({ defaultMessage: '订单商品不允许再次订货' });
  if (!enableWholesaleBookTemplate) return undefined;
  if (!Number(order.clientRequestTimeFoodId)) {
    return $t({ defaultMessage: '该订单无关联批发模板，请选择模板后订货' });
  }
  return order.enableClientRequestTimeFoodId
    ? undefined
    : $t({ defaultMessage: '该订单批发模板停用，请选择模板后订货' });
}

/**
 * Returns the goods that aren't in the order's template. They are sent with quantity 0, as the stock is checked later.
 */
async function outsideTemplate(order: WholesaleOrder): Promise<Set<number>> {
  const { checkType, itemNums } = await checkWholesaleBooking({
    branchNum: order.branchNum,
    storehouseNum: order.storehouseNum,
    itemDepartment: getSession().user.appUserDepartment,
    clientRequestTimeFoodId: Number(order.clientRequestTimeFoodId),
    requestOrderCheckItems: order.details.map(({ itemNum, itemUseRate }) => ({
      itemNum,
      itemRate: itemUseRate,
      itemQty: 0,
    })),
  });
  return new Set(checkType === '订货模板校验失败' ? itemNums.map(({ itemNum }) => itemNum) : []);
}

/** Returns the lines of a saved order for a new order, which replaces the unfinished one. */
export async function linesToOrderAgain(order: WholesaleOrder): Promise<WholesaleLine[] | undefined> {
  const { setting } = getSession();
  const problem = againProblem(order, setting);
  if (problem) {
    Modal.error(problem);
    return undefined;
  }
  const otherwise = () =>
    confirm($t({ defaultMessage: '请确认是否再次订货?' }), { title: $t({ defaultMessage: '再次订货' }) });
  if (!(await mayReplace({ slice: bookingSlice }, { otherwise }))) return undefined;

  const outside = setting.enableWholesaleBookTemplate ? await outsideTemplate(order) : new Set<number>();
  const lines = order.details.filter(({ itemNum }) => !outside.has(itemNum));
  const count = order.details.length - lines.length;
  const filtered = $t({ defaultMessage: '{count}个商品不在对应模板中，已过滤，确定后进入购物页面' }, { count });
  return count > 0 && !(await confirm(filtered)) ? undefined : lines;
}
