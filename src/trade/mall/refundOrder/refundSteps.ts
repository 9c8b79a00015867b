import { confirm } from '#/components/overlay/ask';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { quantityIn } from '#/services/documents/quantityText';
import type { ZorvaneUserBranch } from '#/services/mall/zorvaneUserService';
import { navigate } from '#/services/navigation/rootNavigation';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { asksText } from '#/trade/mall/asksText';
import { refundedGoods } from '#/trade/mall/refundOrder/refundKinds';
import { approveOrder, rejectOrder, type ZorvaneRefundOrder } from '#/trade/mall/refundOrder/refundOrderService';
import { mayRefund } from '#/trade/mall/saleOrder/saleOrder';
import { hasStore, noStoreText, worksFor } from '#/trade/mall/userStore';

/** A refund, with all that its steps depend on. */
export interface RefundAtHand {
  refund: ZorvaneRefundOrder;
  /** The store of the user. */
  own: ZorvaneUserBranch;
  /** Why the refund is refused. */
  answer?: string;
}

type RefundCheck = DocumentCheck<RefundAtHand, void>;

/** Asks before a refund of another store is decided. */
const isMeant: RefundCheck = ({ refund, own }) => {
  if (worksFor(own, refund.pick_branch_id)) return true;
  if (!hasStore(own)) return noStoreText();
  const store = refund.pick_branch_name || refund.branch_name || '';
  return confirm($t({ defaultMessage: '订单属于{store}店，确定操作么？' }, { store }));
};

const decision = (text: string, check: RefundCheck, act: Step<RefundAtHand>['act']): Step<RefundAtHand> => ({
  text,
  isOffered: ({ refund }) => refund.state === 'RefundAuditState.UNDONE' && mayRefund(),
  checks: [isMeant, check],
  act,
  after: () =>
    navigate('zorvane/refund-order-v2/result', { title: $t({ defaultMessage: '操作成功' }), type: 'success' }),
});

/** Facts for the question: the money, the buyer and the goods. */
const goesBack = ({ money, member_name, member_phone, refund_order_details = [] }: ZorvaneRefundOrder) => ({
  facts: [
    [$t({ defaultMessage: '退款金额：' }), yuanText(money)],
    [$t({ defaultMessage: '买家：' }), [member_name, member_phone].filter(Boolean).join(' ')],
    ...refund_order_details.map((line) => `${refundedGoods(line)} × ${quantityIn(line.amount)}`),
  ] satisfies Booked['facts'],
});

const LONGEST_REASON = 140;

/** Approves or refuses a refund that a buyer has asked for. */
export function refundSteps(): Step<RefundAtHand>[] {
  const rejection = $t({ defaultMessage: '拒绝' });
  const approval = $t({ defaultMessage: '同意' });
  return [
    decision(
      rejection,
      asksText(
        () => rejection,
        () => ({
          placeholder: $t({ defaultMessage: '填写拒绝原因' }),
          maxLength: LONGEST_REASON,
          refuse: (text) => (text.trim() ? undefined : $t({ defaultMessage: '请填写拒绝原因' })),
        }),
      ),
      ({ refund, answer = '' }) => rejectOrder({ id: refund.refund_id, reject_reason: answer }),
    ),
    decision(
      approval,
      ({ refund }) => confirmKnowing($t({ defaultMessage: '请确认是否同意?' }), goesBack(refund), { title: approval }),
      ({ refund }) => approveOrder(refund.refund_id),
    ),
  ];
}
