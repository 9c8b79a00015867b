import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { Form } from '#/components/input/Form';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { type Step, useSteps } from '#/documents/steps';
import { RefundLine } from '#/screens/zorvane/zorvane-mall-order/RefundLine';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { InputModal } from '#/trade/mall/InputModal';
import {
  handleChangeAmount,
  newRefund,
  OTHER_REASON,
  paidLines,
  REFUND_REASONS,
  type RefundDraft,
  refundApplication,
  refundedLines,
  refundProblem,
  refundSum,
} from '#/trade/mall/refundOrder/refundApplication';
import { refundTypes } from '#/trade/mall/refundOrder/refundKinds';
import { refundOrderCreate, refundsOf } from '#/trade/mall/refundOrder/refundOrderService';
import { leaveWhen } from '#/trade/mall/saleOrder/leaveWhen';
import { showOrderDone } from '#/trade/mall/saleOrder/saleOrderSteps';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  saleOrderDetail: ZorvaneSaleOrder;
  /** The store of the user; absent for users who work for all. */
  branch_id?: number;
}

interface Applied {
  order: ZorvaneSaleOrder;
  draft: RefundDraft;
}

const refunding = ({ saleOrderDetail, branch_id }: Params): Step<Applied> => ({
  text: $t({ defaultMessage: '提交' }),
  // Another user may have refunded the same goods since the order was opened.
  isOffered: ({ order }) => refundsOf(order) === refundsOf(saleOrderDetail),
  checks: [
    async ({ order, draft }) => ({
      doc: { order: await readSaleOrderDetail(order.id), draft },
      next: 'goOn',
    }),
    ({ order, draft }) => {
      const problem = refundProblem(order, draft);
      if (problem) Toast.fail(problem);
      return !problem;
    },
    ({ order, draft }) =>
      confirm(
        $t(
          { defaultMessage: '请确认是否退款¥{money}？' },
          { money: twoDecimals(refundSum(refundedLines(order, draft))) },
        ),
        { title: $t({ defaultMessage: '退款' }) },
      ),
  ],
  act: ({ order, draft }) =>
    refundOrderCreate({ application: refundApplication(order, draft, branch_id), known: refundsOf(saleOrderDetail) }),
  after: showOrderDone,
});

/** The rows for the kind of refund, the return of the goods and the reason. */
const rows = ({ mode }: RefundDraft): FormGroup<RefundDraft>[] => [
  {
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '退款方式' }),
        value: mode,
        options: [
          { value: 'AMOUNT', label: $t({ defaultMessage: '按数量退款' }) },
          { value: 'MONEY', label: $t({ defaultMessage: '按金额退款' }) },
        ],
        // The quantities of one kind would count as money in the other.
        follow: (now, chosen) => (chosen === now.mode ? {} : { mode: chosen as RefundDraft['mode'], chosen: {} }),
      },
      mode === 'AMOUNT' && {
        type: 'options',
        title: $t({ defaultMessage: '退款类型' }),
        field: 'refund_type',
        options: Object.entries(refundTypes()).map(([value, label = '']) => ({ value, label })),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '退款原因' }),
        field: 'reason',
        options: wordOptions(REFUND_REASONS),
      },
    ],
  },
];

/** Refunds an order or a part of it for the buyer. */
function RefundOrder(screen: ScreenProps<Params>) {
  const { saleOrderDetail: order } = screen.route.params;
  const [draft, setDraft] = useState(newRefund);
  const take = useSteps(() => void leaveWhen(screen, (now) => refundsOf(now) > refundsOf(order)));
  const step = refunding(screen.route.params);
  const refunded = refundedLines(order, draft);
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <FormFields draft={draft} onChange={setDraft} groups={rows(draft)} />
        {draft.reason === OTHER_REASON && (
          <ListItem
            title={$t({ defaultMessage: '其他原因' })}
            extra={
              <View style={styles.reason}>
                <Text size="h3" color="dark" style={styles.typed}>
                  {draft.otherReason}
                </Text>
                <InputModal
                  value={draft.otherReason}
                  maxLength={140}
                  placeholder={$t({ defaultMessage: '请填写退款原因' })}
                  buttonText={$t({ defaultMessage: '填写原因' })}
                  buttonType="primary"
                  onChangeText={(otherReason) => setDraft((now) => ({ ...now, otherReason }))}
                />
              </View>
            }
          />
        )}
        <View style={styles.gap} />
        <Card>
          {paidLines(order).map((line) => (
            <RefundLine
              key={`${draft.mode}${line.detail_num}`}
              order={order}
              line={line}
              draft={draft}
              onChange={(value) => setDraft((now) => handleChangeAmount(now, line, value))}
            />
          ))}
        </Card>
      </ScrollView>
      <ActionFooter
        money={twoDecimals(refundSum(refunded))}
        count={refunded.length}
        amount={sum(refunded.map(({ amount }) => amount))}
        actions={[{ text: step.text, type: 'primary', onPress: () => void take(step, { order, draft }) }]}
      />
    </Form>
  );
}

const styles = StyleSheet.create({
  gap: { height: whitespace },
  reason: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  typed: { flexShrink: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/refund',
  component: RefundOrder,
  options: { title: $t({ defaultMessage: '申请退款' }) },
});
