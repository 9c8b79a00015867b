import { navigate, navigationRef } from '#/services/navigation/rootNavigation';

/** The parameter for the callback of a picker screen. */
type Callback = 'onChange' | 'setSaveData' | 'onPress' | 'onSelect' | 'onBack' | 'onClose' | 'onBarCodeRead';

const isOpen = (key: string): boolean => !!navigationRef.getRootState()?.routes.some((route) => route.key === key);

/** Opens a picker screen. `report` gets each of its answers; `left` is called once it is closed. */
function openPicker<Picked extends unknown[]>(
  [route, params, callback]: [route: Parameters<typeof navigate>[0], params: object, callback: Callback],
  report: (picked: Picked) => void,
  left: () => void,
): void {
  navigate(route, { ...params, [callback]: (...picked: Picked) => report(picked) });
  const key = navigationRef.getCurrentRoute()?.key;
  if (!key) {
    left();
    return;
  }
  const stop = navigationRef.addListener('state', () => {
    if (isOpen(key)) return;
    stop();
    // Some pickers close first and report their choice afterwards.
    setTimeout(left);
  });
}

/**
 * Opens a picker screen. Returns its choice, or undefined when the user leaves without one. Never rejects. Screens call
 * the typed functions of `pickers.ts`.
 */
export const pickFrom = <Picked extends unknown[]>(
  route: Parameters<typeof navigate>[0],
  params: object = {},
  callback: Callback = 'onChange',
): Promise<Picked | undefined> =>
  new Promise((resolve) => openPicker<Picked>([route, params, callback], resolve, () => resolve(undefined)));

/** Opens a picker screen that reports its initial choice and each change. Returns the last report. */
export const pickLastFrom = <Picked extends unknown[]>(
  route: Parameters<typeof navigate>[0],
  params: object = {},
): Promise<Picked | undefined> =>
  new Promise((resolve) => {
    let last: Picked | undefined;
    const report = (picked: Picked) => {
      last = picked;
    };
    openPicker<Picked>([route, params, 'onChange'], report, () => resolve(last));
  });
