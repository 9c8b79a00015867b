import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { draftOf } from '#/documents/documentStore';
import { product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { beginBooking, freightOf } from '#/trade/wholesale/newBooking';
import { wholesaleSlice } from '#/trade/wholesale/wholesaleDrafts';
import { type WholesaleLine, withUseQty } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { NO_LIMIT } from '#/trade/wholesale/wholesaleQuantityRules';
import { checkOrder } from '#/trade/wholesale/wholesaleService';

/** Why an order can't be placed again. */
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

/** A line as it is ordered once more: within the bounds of today, at the price that it had. */
export function lineAgain(
  line: WholesaleLine,
  { wholesaleOrderAmountLower: lower, wholesaleOrderAmountUpper: upper }: Setting,
): WholesaleLine {
  const { itemSaleQty, bookDetailSaleUseQty, ...ordered } = line;
  const itemUseQty = Math.max(Math.min(line.itemUseQty, upper || NO_LIMIT), lower);
  const itemUsePrice = product(line.itemPrice || 0, line.itemUseRate);
  return withUseQty({ ...ordered, itemUsePrice, itemMemo: '' }, itemUseQty);
}

/** The goods that the order's template doesn't hold. Their quantity is 0: the stock is looked at later. */
async function outsideTemplate(order: WholesaleOrder): Promise<Set<number>> {
  const { checkType, itemNums } = await checkOrder({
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

/** Begins a new order with the lines of a saved one. True once it is there. */
export async function orderAgain(order: WholesaleOrder): Promise<boolean> {
  const { setting } = getSession();
  const problem = againProblem(order, setting);
  if (problem) {
    Modal.error(problem);
    return false;
  }
  const title = $t({ defaultMessage: '再次订货' });
  if (!(await confirm($t({ defaultMessage: '请确认是否再次订货?' }), { title }))) return false;
  const replaces = draftOf(wholesaleSlice).get().order.details.length > 0;
  const question = $t({ defaultMessage: '新建单据会清除未完成单据，请确认是否继续?' });
  if (replaces && !(await confirm(question, { title: $t({ defaultMessage: '注意' }) }))) return false;

  const outside = setting.enableWholesaleBookTemplate ? await outsideTemplate(order) : new Set<number>();
  const lines = order.details.filter(({ itemNum }) => !outside.has(itemNum));
  const count = order.details.length - lines.length;
  const filtered = $t({ defaultMessage: '{count}个商品不在对应模板中，已过滤，确定后进入购物页面' }, { count });
  if (count > 0 && !(await confirm(filtered))) return false;

  const { branchNum, storehouseNum, storehouseName, clientFid, clientName, regionNum, clientRequestTimeFoodId } = order;
  const fixedFreight = await freightOf(order);
  beginBooking(
    {
      branchNum,
      storehouseNum,
      storehouseName,
      clientFid,
      clientName,
      regionNum,
      clientRequestTimeFoodId,
      orderAuditor: '',
      details: lines.map((line) => lineAgain(line, setting)),
    },
    fixedFreight,
  );
  return true;
}
