import { useLoad } from '#/components/hooks/useLoad';
import { ImagesCards } from '#/components/media/ImagesCards';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import type { FundReceiptOrder, PaymentStatus } from '#/services/fund/fundPaymentService';
import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { fetchOssList } from '#/trade/fund/contact/contactService';
import { isPaidOutside, paymentStatusTag, payStateTag, wholeAmount } from '#/trade/payment/paymentOrder';
import { documentLink } from '#/trade/tiles/documentLink';

interface Props {
  order: FundReceiptOrder;
  status?: PaymentStatus;
}

/** Shows the facts of a payment order, and the document behind it. */
export function PaymentOrderFacts({ order, status }: Props) {
  // If the pictures can't be read, the order is shown without them.
  const { data: images = [] } = useLoad(
    () => fetchOssList({ ref_id: order.id, ref_type: 'RECEIPT_ORDER' }),
    [order.id],
  );
  const isOpen = status === 'NO_PAY' || status === 'CANCEL_PAY';
  const attempt = payStateTag(order.pay_state);
  // In other states the amounts are shown above.
  const hasOwnAmount = status === 'REJECT' || isPaidOutside(order);
  const { ref_bill_no, quick_order_type, confirmed_total_amount: amount } = order;
  const openRequisition = quick_order_type === '要货单' ? documentLink(quick_order_type, ref_bill_no ?? '') : undefined;
  return (
    <>
      <InfoCard
        title={$t({ defaultMessage: '详情' })}
        facts={[
          [$t({ defaultMessage: '单据编号' }), order.id],
          hasOwnAmount && [$t({ defaultMessage: '单据金额' }), yuanText(wholeAmount(order))],
          [
            $t({ defaultMessage: '支付状态' }),
            <Text key="" size="h3" color={attempt.color}>
              {order.pay_state ? attempt.text : paymentStatusTag(status)?.text}
            </Text>,
          ],
          [$t({ defaultMessage: '往来单位' }), order.dst_unit_name],
          [$t({ defaultMessage: '付款组织' }), order.dst_group_name],
          [$t({ defaultMessage: '付款账户' }), order.dst_account_name],
          [$t({ defaultMessage: '收款组织' }), order.src_group_name],
          [$t({ defaultMessage: '收款账户' }), order.src_account_name],
          [$t({ defaultMessage: '结算方式' }), order.settlement_type],
          isOpen
            ? [$t({ defaultMessage: '制单时间' }), order.create_at]
            : [$t({ defaultMessage: '审核时间' }), order.audit_at],
          [$t({ defaultMessage: '业务日期' }), order.date],
          !!order.description && [$t({ defaultMessage: '备注' }), order.description],
          images.length > 0 && [$t({ defaultMessage: '图片附件' }), <ImagesCards key="" images={images} />],
        ]}
      />
      {!!ref_bill_no && (
        <InfoCard
          title={$t({ defaultMessage: '关联单据' })}
          facts={[
            [$t({ defaultMessage: '冻结单据号' }), order.confirmed_id],
            [$t({ defaultMessage: '关联单据类型' }), inWords(quick_order_type)],
            [
              $t({ defaultMessage: '关联单据号' }),
              openRequisition ? (
                <Text key="" role="button" size="h3" color="info" onPress={openRequisition}>
                  {ref_bill_no}
                </Text>
              ) : (
                ref_bill_no
              ),
            ],
            [$t({ defaultMessage: '单据金额' }), moneyText(amount || undefined)],
          ]}
        />
      )}
    </>
  );
}
