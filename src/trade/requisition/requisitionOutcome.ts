import { Modal } from '#/components/overlay/Modal';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { fundRight, may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { requisitionMoney } from '#/trade/requisition/checkRules';
import type { RequisitionOutcome } from '#/trade/requisition/RequisitionResult';
import { answerIn, type RequestSaveResult } from '#/trade/requisition/requestOrderService';
import { DIRECT_SALE } from '#/trade/requisition/requestQuantity';
import { requestPrice } from '#/trade/requisition/requisition';

interface Outcome {
  reply?: RequestSaveResult;
  cart: Cart;
  audit: boolean;
  /** True for an order from the list of saved ones. */
  goOn?: boolean;
  /** Opens another result page. */
  show?: (result: RequisitionOutcome) => void;
}

/** Returns the money of the order, with its fees if there are any. */
function requisitionAmountText(money: number, cart: Cart): string {
  const { requestOrderFeeMoney: freight = 0, billingFee = 0, requestOrderType } = cart;
  const shown = (amount: number) => (may(requestPrice(cart)) ? moneyText(amount) : '***');
  if (!freight && !billingFee) return $t({ defaultMessage: '订单金额¥{money}' }, { money: shown(money) });
  const parts = [
    requestOrderType !== DIRECT_SALE && $t({ defaultMessage: '订单金额:¥{money}' }, { money: shown(money) }),
    !!freight && $t({ defaultMessage: '运费:¥{money}' }, { money: shown(freight) }),
    !!billingFee && $t({ defaultMessage: '开单费:¥{money}' }, { money: shown(billingFee) }),
  ].filter(Boolean);
  const total = $t({ defaultMessage: '合计金额:¥{money}' }, { money: shown(sum([money, freight, billingFee])) });
  return `${total}\n(${parts.join(' ')})`;
}

function recharge(navigation: ScreenNavigation, { branchNum }: Cart) {
  if (!may(fundRight('账户充值'))) return Modal.error($t({ defaultMessage: '账户充值模块无权限，请联系管理员处理' }));
  if (getSession().user.branchNum !== branchNum)
    return Modal.error($t({ defaultMessage: '审核的要货单要货门店非当前门店，不允许充值' }));
  navigation.replace('fund/fund-accounts-recharge/orders');
}

export const lowBalance = (): string => $t({ defaultMessage: '商品记账户余额不足无法审核，请充值后再审核要货单' });

/** The fund system didn't answer in time, so the payment is unknown. */
const TOO_SLOW = 3;

/** Shows the result of a requisition, with a button for its payment, for a recharge or for the next order. */
export function showOutcome({ reply, cart, audit, goOn, show }: Outcome) {
  const { fundPaymentId, requestOrderFid = cart.orderFid, requestOrderSettlementState } = reply ?? {};
  const openPage = goOn ? replace : navigate;
  const open = (outcome: RequisitionOutcome, on = goOn) => {
    const result = { ...outcome, requestOrderFid };
    if (show) show(result);
    else openPage('vio/replenishment/result', { ...result, goOn: on });
  };

  if (audit && requestOrderSettlementState === TOO_SLOW)
    return open(
      {
        type: 'fail',
        title: $t({ defaultMessage: '单据已生成' }),
        message: $t({ defaultMessage: '资金系统请求超时，请重新审核获取支付结果，请勿重复提交' }),
      },
      true,
    );
  if (fundPaymentId) {
    const isOwn = getSession().user.branchNum === cart.branchNum;
    return open({
      type: 'fail',
      title: $t({ defaultMessage: '余额不足' }),
      message: isOwn ? $t({ defaultMessage: '记账户余额不足' }) : $t({ defaultMessage: '请联系门店进行付款' }),
      ...(isOwn && { fundPaymentId }),
    });
  }
  if (reply && answerIn(reply) === 'lowBalance') {
    openPage('common/result', {
      type: 'fail',
      title: $t({ defaultMessage: '操作失败' }),
      message: lowBalance(),
      actions: [
        { text: $t({ defaultMessage: '返回首页' }), onPress: (navigation) => navigation.popToTop() },
        { text: $t({ defaultMessage: '前往充值' }), onPress: (navigation) => recharge(navigation, cart) },
      ],
    });
    return;
  }
  // Without a reply an earlier save has succeeded. Its lines may differ, so the money isn't shown.
  const message = reply ? requisitionAmountText(reply.money ?? requisitionMoney(cart.details), cart) : '';
  open({ type: 'success', title: $t({ defaultMessage: '提交成功' }), message, isAudited: audit });
}
