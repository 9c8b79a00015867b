/** The events of the whole app and their data. */
interface DeviceEvents {
  /** A code was read: by the handheld's scanner, a barcode reader at the computer, or the camera. */
  onScanSuccess: string;
  onScanError: string;
  /** An input is about to open the keyboard. */
  KEYBOARD_WILL_SHOW: undefined;
  /** On Android: an input has lost the focus. */
  FIELD_LEFT: undefined;
  MESSAGES_UPDATED: undefined;
  /** An order of the mall or of an outside platform has arrived or changed. */
  ORDERS_CHANGED: undefined;
}

type Handler<Name extends keyof DeviceEvents> = (payload: DeviceEvents[Name]) => void;

/** The handlers of each event, each with a function that returns whether it waits for the event now. */
const handlers = new Map<string, Map<(payload: never) => void, () => boolean>>();

export const deviceEvents = {
  listen<Name extends keyof DeviceEvents>(name: Name, handler: Handler<Name>, isWaiting = () => true): () => void {
    const listening = handlers.get(name) ?? new Map();
    handlers.set(name, listening.set(handler, isWaiting));
    return () => void listening.delete(handler);
  },
  emit<Name extends keyof DeviceEvents>(
    name: Name,
    ...payload: DeviceEvents[Name] extends undefined ? [] : [DeviceEvents[Name]]
  ): void {
    for (const handler of [...(handlers.get(name)?.keys() ?? [])]) handler(payload[0] as never);
  },
  /** Whether a handler waits for the event now. */
  heard: (name: keyof DeviceEvents): boolean =>
    [...(handlers.get(name)?.values() ?? [])].some((isWaiting) => isWaiting()),
};
