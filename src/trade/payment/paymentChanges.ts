import { useEffect, useEffectEvent } from 'react';
import { Subject } from '#/services/platform/followers';

/** Informs lists that a payment has ended, as the payer may already have returned to them. */
export const paymentChanges = Subject();

/** Calls `renew` after payments, for lists of payment orders and of documents that are paid. */
export function usePaymentChanges(renew: () => void): void {
  const hear = useEffectEvent(renew);
  useEffect(() => {
    const changes = paymentChanges.subscribe({ next: () => hear() });
    return () => changes.unsubscribe();
  }, []);
}
