import { Linking, Platform } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { scaleSize } from '#/components/theme/sizeScale';
import { copyText } from '#/services/platform/clipboard';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';
import { isOpenStep, type NextStep } from '#/trade/payment/nextStep';
import { finishPayment, noteSent, type Payment, say, showDialog } from '#/trade/payment/payment';

/** Copies a text for use in another app. */
export async function copy(text: string): Promise<void> {
  await copyText(text);
  Toast.success($t({ defaultMessage: '复制成功' }), 2);
}

/** Shows the goods whose stock is too low, as the requisition can't be paid until they are changed. */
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

/** Addresses of payment apps, which are allowed besides web pages. */
const PAYING_APPS = /^(alipays?|weixin):/i;

/** Opens the page or app that finishes a payment. Browsers only allow this after a press. */
export async function openPaymentLink(url: string): Promise<void> {
  const address = PAYING_APPS.test(url) ? url : webAddress(url)?.href;
  if (!address) throw new Error($t({ defaultMessage: '付款链接无法打开' }));
  await Linking.openURL(address);
}

/** Continues with the next step after a payment or an appeal. */
export async function takeStep(payment: Payment, step: NextStep): Promise<void> {
  if (step.kind === 'done') return finishPayment(payment);
  if (step.kind === 'shortage') return showShortage(step.text);
  if (isOpenStep(step)) payment.set({ outside: step });
  noteSent(payment);
  showDialog(payment, step);
  if (step.kind === 'link' && Platform.OS !== 'web' && payment.isShown()) await openPaymentLink(step.url).catch(say);
}
