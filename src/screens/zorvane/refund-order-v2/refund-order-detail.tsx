import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { useSteps } from '#/documents/steps';
import { quantityIn } from '#/services/documents/quantityText';
import { zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { refundedGoods, refundStates, refundTypes } from '#/trade/mall/refundOrder/refundKinds';
import { readRefundOrderDetail, type ZorvaneRefundOrder } from '#/trade/mall/refundOrder/refundOrderService';
import { type RefundAtHand, refundSteps } from '#/trade/mall/refundOrder/refundSteps';

export interface Params {
  id: string;
}

async function readRefund(id: string): Promise<RefundAtHand> {
  const [refund, own] = await Promise.all([readRefundOrderDetail(id), zorvaneUserManagementRead()]);
  if (!refund) throw new Error($t({ defaultMessage: '退款单不存在' }));
  return { refund, own };
}

const quantity = (amount?: number): string => quantityIn(amount, '', 2);

const Overview = ({ refund }: { refund: ZorvaneRefundOrder }) => (
  <InfoCard
    title={refund.refund_id}
    facts={[
      [$t({ defaultMessage: '退款状态：' }), refundStates()[refund.refund_state]],
      [$t({ defaultMessage: '退款类型：' }), refundTypes()[refund.refund_type ?? '']],
      [$t({ defaultMessage: '退款金额：' }), yuanText(refund.money)],
      [$t({ defaultMessage: '买家：' }), `${refund.member_name ?? ''} ${refund.member_phone ?? ''}`],
      [$t({ defaultMessage: '下单门店：' }), refund.branch_name],
      [$t({ defaultMessage: '提货门店/发货仓库：' }), refund.pick_branch_name],
      [$t({ defaultMessage: '申请时间：' }), refund.start_at],
    ]}
  />
);

/** Shows a refund with its goods, and the store's decisions. */
function RefundDetail({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => readRefund(id), [id]);
  useReturn(navigation, found.reload);
  const take = useSteps(() => void found.reload());
  return (
    <Page>
      <Loaded from={found}>
        {(now) => {
          const steps = refundSteps().filter((step) => step.isOffered(now));
          return (
            <>
              <ScrollView>
                <Overview refund={now.refund} />
                {now.refund.refund_order_details?.map((line, place) => (
                  <InfoCard
                    key={place}
                    title={refundedGoods(line)}
                    facts={[
                      [$t({ defaultMessage: '购买数量：' }), quantity(line.sale_amount)],
                      [$t({ defaultMessage: '实付金额：' }), yuanText(line.sale_money)],
                      [$t({ defaultMessage: '退款数量：' }), quantity(line.amount)],
                      [$t({ defaultMessage: '退款金额：' }), yuanText(line.money)],
                    ]}
                  />
                ))}
              </ScrollView>
              {steps.length > 0 && (
                <ActionFooter
                  left={null}
                  actions={steps.map((step, place) => ({
                    text: step.text,
                    type: place ? 'primary' : 'warning',
                    onPress: () => void take(step, now),
                  }))}
                />
              )}
            </>
          );
        }}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/refund-order-v2/refund-order-detail',
  component: RefundDetail,
  options: { title: $t({ defaultMessage: '退款详情' }) },
});
