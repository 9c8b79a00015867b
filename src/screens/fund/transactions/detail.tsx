import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { toYuan, twoDecimals, yuanOrZero } from '#/services/fund/money';
import { getPayLog, type PayLog } from '#/services/fund/trelixPayLogService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { refundStateMap, type StateText, stateOfLog } from '#/trade/fund/payLog/payLogStates';
import { appealStep, type LogAtHand, refundStep } from '#/trade/fund/payLog/payLogSteps';

export interface Params extends LogAtHand {}

const written = ({ text, color }: StateText) => (
  <Text key="" size="h3" color={color}>
    {text}
  </Text>
);

/** Shows one payment with its refunds. */
function PayLogDetail({ route }: ScreenProps<Params>) {
  const { isForeign } = route.params;
  const [log, setLog] = useState<PayLog>(route.params.log);
  const showsFees = !hasFeature('hiddenPaymentFee');
  const { run: read } = useRequest(getPayLog, { toast: false, onSuccess: (found) => found && setLog(found) });
  const take = useSteps(() => void read(log.pay_id_str));
  const now = { log, isForeign };
  const action = (step: Step<LogAtHand>, type: string) =>
    step.isOffered(now) && { text: step.text, type, onPress: () => void take(step, now) };
  const actions = [action(appealStep(), 'warning'), action(refundStep(), 'error')].filter((each) => !!each);
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '支付信息' })}
          facts={[
            [$t({ defaultMessage: '支付单号' }), log.pay_id_str],
            [$t({ defaultMessage: '支付方式' }), log.pay_type],
            [$t({ defaultMessage: '支付金额' }), yuanOrZero(toYuan(log.amount))],
            [$t({ defaultMessage: '支付状态' }), written(stateOfLog(log))],
            [$t({ defaultMessage: '支付时间' }), log.pay_end],
            [$t({ defaultMessage: '结算日期' }), log.settlement_date?.slice(0, 10) || $t({ defaultMessage: '未结算' })],
          ]}
        />
        {log.refunds?.map((refund, place) => (
          <InfoCard
            key={refund.refund_no}
            title={$t({ defaultMessage: '退款信息{place}' }, { place: place + 1 })}
            facts={[
              [$t({ defaultMessage: '退款单号' }), refund.refund_no],
              [$t({ defaultMessage: '退款金额' }), twoDecimals(toYuan(refund.refund_amount))],
              showsFees && [$t({ defaultMessage: '退款手续费' }), twoDecimals(toYuan(refund.refund_fee))],
              [
                $t({ defaultMessage: '退款状态' }),
                written(refundStateMap()[refund.refund_state] ?? { text: '', color: 'grey' }),
              ],
            ]}
          />
        ))}
      </ScrollView>
      {actions.length > 0 && <ActionFooter left={null} actions={actions} />}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/transactions/detail',
  component: PayLogDetail,
  options: { title: $t({ defaultMessage: '收款详情' }) },
});
