import { useEffect, useEffectEvent } from 'react';
import { deviceEvents } from '#/services/platform/deviceEvents';

/** How often a list of orders reloads by itself, in milliseconds. Not every device gets notices. */
export const LOOKS_EVERY = 10_000;

/** Calls `act` when a notice says that an order has come or changed. */
export function useOrderNotices(act: () => void): void {
  const hear = useEffectEvent(act);
  useEffect(() => deviceEvents.listen('ORDERS_CHANGED', () => hear()), []);
}
