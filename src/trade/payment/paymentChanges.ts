import { useEffect, useEffectEvent } from 'react';
import { Subject } from '#/services/platform/followers';

/** Tells lists that a payment has ended, which it may do after the payer has gone back to them. */
export const paymentChanges = Subject();

/** For lists of payment orders, and of documents that are paid. */
export function usePaymentChanges(renew: () => void): void {
  const hear = useEffectEvent(renew);
  useEffect(() => {
    const changes = paymentChanges.subscribe({ next: () => hear() });
    return () => changes.unsubscribe();
  }, []);
}
