import dayjs from 'dayjs';
import { useEffect, useEffectEvent } from 'react';
import { Modal } from '#/components/overlay/Modal';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';

/** Returns why a purchase order can't be received. `stateName` is known if it was opened from the list. */
export function refusePurchase(
  { purchaseOrderDeadline, details, purchaseOrderFid }: ReceiveOrder,
  stateName: string | undefined,
): string | undefined {
  const { setting } = getSession();
  if (stateName === '部分收货' && setting.partReceivePurchaseNoAddReceive) {
    return $t({ defaultMessage: '部分收货采购订单不允许再次收货' });
  }
  const isLate = !!purchaseOrderDeadline && dayjs().startOf('day').isAfter(purchaseOrderDeadline);
  if (stateName === '未收货' && isLate && setting.overDeadlinePurchaseOrderNotReceiveOrder) {
    return $t({ defaultMessage: '超过交货期限的采购订单不允许收货' });
  }
  return purchaseOrderFid && !details.length
    ? $t({ defaultMessage: '当前商品明细已经全部生成收货单，请前往收货单查看' })
    : undefined;
}

/** Leaves the screen of a purchase order that can't be received. */
export function useRefusal(navigation: ScreenNavigation, order: ReceiveOrder, stateName: string | undefined): void {
  const refuse = useEffectEvent(() => {
    const refusal = refusePurchase(order, stateName);
    if (!refusal) return;
    const leave = { text: $t({ defaultMessage: '确定' }), onPress: () => navigation.goBack() };
    Modal.alert($t({ defaultMessage: '提示' }), refusal, [leave], 'error', { maskClosable: false });
  });
  useEffect(() => refuse(), []);
}
