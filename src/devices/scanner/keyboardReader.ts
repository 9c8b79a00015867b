import { deviceEvents } from '#/services/platform/deviceEvents';

/** No hand types this fast; barcode readers do. */
const FASTEST_HAND = 50;
/** Shorter bursts may be two keys hit together. */
const SHORTEST_CODE = 4;

type Field = HTMLInputElement | HTMLTextAreaElement;
const isField = (target: EventTarget | null): target is Field =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/** Sets a field as if it had been typed, so that its owner hears of it. */
function retype(field: Field, text: string): void {
  const prototype = Object.getPrototypeOf(field);
  Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * Hears an ordinary barcode reader at a computer, which types like a keyboard, only faster, and ends with Enter.
 * The code goes to the screen that waits for scans; the field that happened to have the focus gets its text back.
 * Where nobody waits for scans, the code stays in the field like anything typed.
 */
export function listenToKeyboardReader(): () => void {
  let code = '';
  let last = 0;
  let before: { field: Field; text: string } | undefined;

  const hear = (event: KeyboardEvent) => {
    const { key, timeStamp, target } = event;
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing) return;
    const inTime = timeStamp - last <= FASTEST_HAND;
    last = timeStamp;

    if (key === 'Enter') {
      const scanned = inTime ? code : '';
      code = '';
      if (scanned.length < SHORTEST_CODE || !deviceEvents.heard('onScanSuccess')) return;
      event.preventDefault();
      event.stopPropagation();
      if (before) retype(before.field, before.text);
      deviceEvents.emit('onScanSuccess', scanned);
      return;
    }
    if (key.length !== 1) return;
    if (!inTime || !code) {
      code = '';
      before = isField(target) ? { field: target, text: target.value } : undefined;
    }
    code += key;
  };

  window.addEventListener('keydown', hear, true);
  return () => window.removeEventListener('keydown', hear, true);
}
