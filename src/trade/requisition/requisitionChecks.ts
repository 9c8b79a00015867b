import { confirm, inform } from '#/components/overlay/ask';
import { tellFailure } from '#/components/overlay/tellFailure';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck, Verdict } from '#/documents/savedKind';
import { unusualIn } from '#/documents/unusual';
import { actionName } from '#/documents/useDocumentSubmit';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { isLotItem } from '#/services/goods/isLotItem';
import { may } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { askAboutCheck } from '#/trade/requisition/askAboutCheck';
import { type Cart, numbered } from '#/trade/requisition/cart';
import { type CheckRule, orderRules } from '#/trade/requisition/checkRules';
import { REQUESTED_FIELDS, type RequestOrderLine, requestedQty } from '#/trade/requisition/requestLine';
import {
  type CheckEntry,
  checkMustRepeat,
  checkRequisition,
  checkUnSettlement,
  type RequestCheck,
} from '#/trade/requisition/requestOrderService';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { requestPrice } from '#/trade/requisition/requisition';

type RequisitionCheck = DocumentCheck<Cart>;

const withLines = (cart: Cart, lines: RequestOrderLine[]): Cart => ({ ...cart, details: numbered(lines) });

/** Shows the result of a check and applies the user's choice. */
export async function settle(rule: CheckRule, entries: readonly CheckEntry[], cart: Cart): Promise<Verdict<Cart>> {
  if (!rule.facts) await inform(rule.message);
  const chosen = rule.facts ? await askAboutCheck({ rule, entries, cart }) : entries;
  if (!chosen) return !!rule.refusalGoesOn;
  if (!rule.change) return !!rule.goesOn;
  try {
    const lines = await rule.change(cart.details, chosen, cart);
    return { doc: withLines(cart, lines), next: rule.goesOn && lines.length ? 'goOn' : 'stop' };
  } catch (error) {
    tellFailure(error);
    return false;
  }
}

const hasCounts: RequisitionCheck = (cart) => {
  const { max } = quantityBounds('request', getSession().setting);
  const line = cart.details.find(({ count }) => count > max);
  return !line || $t({ defaultMessage: '{itemName}商品数量异常, 请检查' }, { itemName: line.itemName });
};

/** Returns the lines with their quantities in base units, as they are sent. */
export const requested = ({ details }: Cart) => details.map((line) => ({ ...line, itemQty: requestedQty(line) }));

const isMeant: RequisitionCheck = (cart, { audit, isAsked }) => {
  if (isAsked) return true;
  const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
  const seesMoney = may(requestPrice(cart));
  // Leaves out the time, so that a delivery of today isn't reported as late.
  const day = (cart.requestOrderPurchaseDate ?? cart.transferDay)?.slice(0, 10);
  const follows = {
    lines: cart.details,
    fields: REQUESTED_FIELDS,
    seesMoney,
    warnings: unusualIn(requested(cart), {
      days: [[$t({ defaultMessage: '配送日期' }), day]],
      isPriced: seesMoney,
    }),
  };
  const title = actionName($t({ defaultMessage: '要货单' }), audit);
  return confirmKnowing($t({ defaultMessage: '请确认是否{action}?' }, { action }), follows, { title });
};

/** The beginning of the memo for orders of the replenishment guide. */
const BY_GUIDE = '由补货向导生成：';

/** Keeps the quantity that the shop first asked for, as the centre may change it. */
const prepared: RequisitionCheck = (cart) => {
  const keeps = getSession().setting.inItemNoCheckCenterInventory;
  const lines = cart.details.map((line) => ({
    ...line,
    confirmed: true,
    requestOrderDetailStdQty: !keeps ? undefined : line.confirmed ? line.requestOrderDetailStdQty : requestedQty(line),
  }));
  const isMarked = !cart.isUnAuto || cart.orderMemo.startsWith(BY_GUIDE);
  const orderMemo = isMarked ? cart.orderMemo : BY_GUIDE + cart.orderMemo;
  // The cart shows this day until the user chooses another.
  const requestOrderPurchaseDate = cart.requestOrderPurchaseDate ?? cart.transferDay;
  return { doc: { ...withLines(cart, lines), orderMemo, requestOrderPurchaseDate }, next: 'goOn' };
};

const isSettled: RequisitionCheck = async ({ branchNum, requestOrderType }, { audit }) => {
  if (!audit || requestOrderType === FORCED || !hasFeature('unsettledCheck')) return true;
  const count = await checkUnSettlement(branchNum);
  return (
    !count ||
    confirm($t({ defaultMessage: '存在[{count}]张未结算的门店费用单，请到APP往来账款中查看。是否继续？' }, { count }))
  );
};

/** Returns the order in the form that the checks of the back office expect. */
function checkedOrder(cart: Cart) {
  const { setting, user } = getSession();
  const isAssisted = ({ itemAssistUnit, itemCostMode }: RequestOrderLine) =>
    (setting.enableAssistUnit && !!itemAssistUnit) ||
    (setting.enableInventoryLnDetailRate && isLotItem({ itemCostMode, branchNum: user.branchNum }));
  return {
    orderFid: cart.orderFid,
    branchNum: cart.branchNum,
    centerBranchNum: cart.outBranchNum,
    itemDepartment: user.appUserDepartment,
    add: cart.requestOrderType === 1,
    forceTypeFlag: cart.requestOrderType === FORCED,
    requestOrderCheckItems: cart.details.map((line) => ({
      itemNum: line.itemNum,
      itemRate: isAssisted(line) ? undefined : line.itemUseRate,
      itemQty: isAssisted(line) ? line.count : requestedQty(line),
      boundGood: line.boundGood,
      itemUnit: line.itemUseUnit,
    })),
  };
}

/** Runs a check of the back office. Unknown results pass. */
const asked =
  (read: (cart: Cart, audit: boolean) => Promise<RequestCheck>): RequisitionCheck =>
  async (cart, { audit }) => {
    if (cart.requestOrderType === FORCED) return true;
    const { checkType, itemNums } = await read(cart, audit);
    const rule = orderRules()[checkType];
    return !rule || settle(rule, itemNums ?? [], cart);
  };

/** These checks run in this order before a requisition is sent. */
export const requisitionChecks: readonly RequisitionCheck[] = [
  hasCounts,
  isMeant,
  prepared,
  isSettled,
  asked((cart, audit) => checkRequisition({ ...checkedOrder(cart), audit, requestBatchId: cart.requestBatchId })),
  asked((cart) => checkMustRepeat(checkedOrder(cart))),
];
