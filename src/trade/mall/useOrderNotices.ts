import { useEffect, useEffectEvent } from 'react';
import { deviceEvents } from '#/services/platform/deviceEvents';

/** How often a list of orders looks for new ones by itself, in milliseconds: not every device gets notices. */
export const LOOKS_EVERY = 10_000;

/** Runs when a notice says that an order has come or changed. */
export function useOrderNotices(act: () => void): void {
  const hear = useEffectEvent(act);
  useEffect(() => deviceEvents.listen('ORDERS_CHANGED', () => hear()), []);
}
