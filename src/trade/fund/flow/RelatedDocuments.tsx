import { tellFailure } from '#/components/overlay/tellFailure';
import { InfoCard } from '#/documents/InfoCard';
import type { FlowRelatedDocuments } from '#/services/fund/fundFlowService';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { businessTypeName, useBusinessTypes } from '#/trade/payment/useBusinessTypes';

interface Props {
  detail?: FlowRelatedDocuments;
  /** Writes an amount. */
  write: (amount?: number) => string;
}

/** The documents that the fund server has booked for a flow: an order, a withdrawal, or both. */
export function RelatedDocuments({ detail = {}, write }: Props) {
  const types = useBusinessTypes(tellFailure);
  const { transaction_order: order, transaction_withdraw: withdrawal } = detail;
  return (
    <>
      {order && (
        <InfoCard
          title={$t({ defaultMessage: '关联单据' })}
          facts={[
            [$t({ defaultMessage: '资金单据号' }), order.id],
            [$t({ defaultMessage: '资金单据种类' }), inWords(order.order_type)],
            [$t({ defaultMessage: '资金单据类型' }), businessTypeName(types, order.business_type ?? '')],
            [$t({ defaultMessage: '资金单据金额' }), write(order.amount)],
            [$t({ defaultMessage: '往来单位' }), order.unit_name],
            [$t({ defaultMessage: '制单时间' }), order.create_at],
            [$t({ defaultMessage: '审核时间' }), order.audit_at],
          ]}
        />
      )}
      {withdrawal && (
        <InfoCard
          title={$t({ defaultMessage: '关联单据' })}
          facts={[
            [$t({ defaultMessage: '资金单据种类' }), $t({ defaultMessage: '提现单' })],
            [$t({ defaultMessage: '提现金额' }), write(withdrawal.amount)],
            [$t({ defaultMessage: '提现成本' }), twoDecimals(withdrawal.cost)],
            [$t({ defaultMessage: '手续费' }), write(withdrawal.fee)],
            [$t({ defaultMessage: '实提金额' }), write(withdrawal.actual_amount)],
            [$t({ defaultMessage: '提现时间' }), withdrawal.operate_at],
          ]}
        />
      )}
    </>
  );
}
