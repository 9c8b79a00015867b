import { Linking } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { scaleSize } from '#/components/theme/sizeScale';
import { copyText } from '#/services/platform/clipboard';
import { $t } from '#/services/text/intl';
import { leavesApp, type NextStep } from '#/trade/payment/nextStep';
import { finishPayment, type Payment, say, tellChange } from '#/trade/payment/payment';

/** Copies a text that the payer needs elsewhere. */
export async function copy(text: string): Promise<void> {
  await copyText(text);
  Toast.success($t({ defaultMessage: '复制成功' }), 2);
}

/** Goods that are short in stock keep a requisition from being paid. */
function showShortage(text: string): void {
  const content = [
    $t({ defaultMessage: '库存不足，不允许付款，作废付款单后修改订单商品数量后再付款订货。' }),
    '',
    $t({ defaultMessage: '库存不足明细：' }),
    ...text.split(';').filter(Boolean),
    $t({ defaultMessage: '无法审核' }),
  ].join('\n');
  const actions = [
    { text: $t({ defaultMessage: '关闭' }) },
    { text: $t({ defaultMessage: '复制明细' }), onPress: () => void copy(text) },
  ];
  Modal.alert($t({ defaultMessage: '提示' }), content, actions, 'error', { autoScrollHeight: scaleSize(220) });
}

/** Leads the payer on from the answer to a payment or an appeal. */
export async function takeStep(payment: Payment, step: NextStep): Promise<void> {
  if (leavesApp(step)) {
    payment.set({ status: 'CANCEL_PAY' });
    tellChange(payment);
  }
  if (step.kind === 'done') await finishPayment(payment);
  else if (step.kind === 'shortage') showShortage(step.text);
  else if (step.kind === 'link') await Linking.openURL(step.url).catch(say);
  else payment.set({ dialog: step });
}
