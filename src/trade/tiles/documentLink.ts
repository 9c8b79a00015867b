import { navigate } from '#/services/navigation/rootNavigation';
import { mayOpen } from '#/trade/tiles/screenRights';

const SCREENS = {
  调入单: 'vio/transfer-in-orders/order',
  调出单: 'vio/transfer-out-orders/order',
  要货单: 'vio/request-orders/order',
} as const;

/**
 * Returns a function that opens a document named by another one. Returns undefined if the kind has no screen or the
 * user may not open it.
 */
export function documentLink(kind: string | null | undefined, number: string): (() => void) | undefined {
  const screen = Object.hasOwn(SCREENS, kind ?? '') ? SCREENS[kind as keyof typeof SCREENS] : undefined;
  return screen && mayOpen(screen) ? () => navigate(screen, { id: number }) : undefined;
}
