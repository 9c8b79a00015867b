import { navigate, navigationRef } from '#/services/navigation/rootNavigation';

/** The name under which a picker screen takes its callback. */
type Callback = 'onChange' | 'onSelect' | 'onBack' | 'onClose' | 'onBarCodeRead';

const isOpen = (key: string): boolean => !!navigationRef.getRootState()?.routes.some((route) => route.key === key);

/**
 * Opens a picker screen. Returns what the screen hands over, or undefined when it is left without a choice. It never
 * rejects. Screens call the typed functions of `pickers.ts`.
 */
export const pickFrom = <Picked extends unknown[]>(
  route: Parameters<typeof navigate>[0],
  params: object = {},
  callback: Callback = 'onChange',
): Promise<Picked | undefined> =>
  new Promise((resolve) => {
    navigate(route, { ...params, [callback]: (...picked: Picked) => resolve(picked) });
    const key = navigationRef.getCurrentRoute()?.key;
    if (!key) return resolve(undefined);
    const stop = navigationRef.addListener('state', () => {
      if (isOpen(key)) return;
      stop();
      // Some pickers close first and hand over afterwards.
      setTimeout(() => resolve(undefined));
    });
  });
