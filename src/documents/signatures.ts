import type { Fact } from '#/documents/DocumentRow';
import type { OrderHead } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';

type Signed = Partial<
  Pick<OrderHead, 'orderState' | 'orderCreator' | 'orderCreateTime' | 'orderAuditor' | 'orderAuditTime'>
>;

/** Who had a document in hand last, and when: whoever made it, until somebody has audited it. */
export const signatures = (order: Signed): Fact[] =>
  order.orderState === 1
    ? [
        [$t({ defaultMessage: '制单人：' }), order.orderCreator],
        [$t({ defaultMessage: '制单时间：' }), order.orderCreateTime],
      ]
    : [
        [$t({ defaultMessage: '审核人：' }), order.orderAuditor],
        [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
      ];
