import { auditFacts } from '#/documents/auditFacts';
import type { Fact } from '#/documents/DocumentRow';
import type { OrderHead } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';

type Signed = Partial<
  Pick<OrderHead, 'orderState' | 'orderCreator' | 'orderCreateTime' | 'orderAuditor' | 'orderAuditTime'>
>;

/** `auditFacts` of a document whose fields have the usual names. */
export const signatures = (order: Signed): readonly Fact[] =>
  auditFacts(order.orderState === 1, {
    maker: order.orderCreator,
    madeAt: order.orderCreateTime,
    auditor: order.orderAuditor,
    auditedAt: order.orderAuditTime,
  });

/** When a document was made, or audited. */
export const signedAt = ({ orderState, orderCreateTime, orderAuditTime }: Signed): Fact =>
  orderState === 1
    ? [$t({ defaultMessage: '制单时间：' }), orderCreateTime]
    : [$t({ defaultMessage: '审核时间：' }), orderAuditTime];

/** The maker and the auditor of a document with their times, as facts of its own screen. */
export const signers = (order: Signed): readonly (Fact | false)[] => [
  !!order.orderCreateTime && [$t({ defaultMessage: '制单人' }), joined(' ', order.orderCreator, order.orderCreateTime)],
  !!order.orderAuditor && [$t({ defaultMessage: '审核人' }), joined(' ', order.orderAuditor, order.orderAuditTime)],
];
