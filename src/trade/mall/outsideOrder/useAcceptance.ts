import { useEffect, useRef, useState } from 'react';
import type { OmsShopOrder } from '#/services/mall/omsOrderService';
import { $t } from '#/services/text/intl';
import { awaitsAcceptance } from '#/trade/mall/outsideOrder/omsService';
import { acceptance } from '#/trade/mall/outsideOrder/outsideSteps';

/** The service reports an accepted order a moment later. */
const SETTLES = 1500;

/**
 * Accepts new orders. Until the service reports them as accepted, `shown` marks them, so that they aren't accepted
 * twice.
 */
export function useAcceptance(renew: () => void) {
  const [accepted, setAccepted] = useState<readonly OmsShopOrder['id'][]>([]);
  const renewal = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(renewal.current), []);
  const step = acceptance(({ id }) => {
    setAccepted((known) => [...known, id]);
    renewal.current = setTimeout(renew, SETTLES);
  });
  const shown = <Order extends Pick<OmsShopOrder, 'id' | 'status' | 'status_name'>>(order: Order): Order =>
    awaitsAcceptance(order) && accepted.includes(order.id)
      ? { ...order, status: undefined, status_name: $t({ defaultMessage: '已接单' }) }
      : order;
  return { step, shown };
}
