import { auditFacts } from '#/documents/auditFacts';
import type { Fact } from '#/documents/DocumentRow';
import type { OrderHead } from '#/services/documents/orderFields';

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
