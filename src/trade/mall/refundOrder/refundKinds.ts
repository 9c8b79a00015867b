import { $t } from '#/services/text/intl';
import type { ZorvaneRefundOrderLine } from '#/trade/mall/refundOrder/refundOrderService';
import { variantName } from '#/trade/mall/variantName';

type Labels = Record<string, string | undefined>;

/** The states of a refund, by `refund_state`. */
export const refundStates = (): Labels => ({
  NONE: $t({ defaultMessage: '无退款' }),
  REFUNDING: $t({ defaultMessage: '退款中' }),
  REJECTED: $t({ defaultMessage: '已拒绝退款' }),
  REVERSED: $t({ defaultMessage: '已撤销退款' }),
  REFUNDED: $t({ defaultMessage: '已退款' }),
  ABNORMAL: $t({ defaultMessage: '退款异常' }),
});

/** Refunds the money, while the buyer keeps the goods. */
export const ONLY_MONEY = 'ONLY_REFUND';
/** The types of refunds, by `refund_type`. */
export const refundTypes = (): Labels => ({
  REFUND_AND_RETURN: $t({ defaultMessage: '退货退款' }),
  [ONLY_MONEY]: $t({ defaultMessage: '仅退款' }),
});

export const refundedGoods = ({ product_show_name, product_name, variant }: ZorvaneRefundOrderLine): string =>
  variantName(product_show_name || product_name, variant);
