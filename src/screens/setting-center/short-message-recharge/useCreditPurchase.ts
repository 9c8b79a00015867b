import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { SmsApplication, SmsPackage } from '#/services/user/userCenterService';
import { isLastOrderPaid, orderSms, paidEarlier, type SmsOrder } from '#/trade/message/credit/smsCredit';

/**
 * Makes an order and opens its payment. An earlier order is checked before its page opens again, and before another
 * order.
 */
export function useCreditPurchase(account: SmsApplication, navigation: ScreenNavigation, onLeft: () => void) {
  const [order, setOrder] = useState<SmsOrder>();
  const [isOpen, setOpen] = useState(false);
  const finish = (message?: string) =>
    navigation.replace('setting-center/short-message-recharge/result', {
      type: 'success',
      title: $t({ defaultMessage: '短信充值成功' }),
      message,
    });
  const { run: buy } = useRequest((offer: SmsPackage) => orderSms(account, offer), {
    onSuccess(made) {
      if (!made) return finish(paidEarlier());
      setOrder(made);
      setOpen(true);
    },
  });
  const { run: look } = useRequest(isLastOrderPaid, {
    onSuccess(isPaid) {
      if (isPaid) return finish();
      Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '短信充值未完成支付' }), [
        { text: $t({ defaultMessage: '立即支付' }), onPress: () => void reopen() },
      ]);
    },
  });
  const { run: reopen } = useRequest(isLastOrderPaid, {
    onSuccess: (isPaid) => (isPaid ? finish() : setOpen(true)),
  });
  const close = async () => {
    // Ignores a second press while the page closes.
    if (!isOpen) return;
    setOpen(false);
    const isDone = await confirm($t({ defaultMessage: '是否完成支付？' }), { ok: $t({ defaultMessage: '已完成' }) });
    if (isDone) void look();
    else onLeft();
  };
  return { order, isOpen, buy, close };
}
