import { deviceEvents } from '#/services/platform/deviceEvents';

/** No hand types this fast over a whole code; barcode readers do. */
const FASTEST_HAND = 50;
/** A single key of a reader may come late, when the computer is busy. */
const LONGEST_GAP = 100;
/** What readers put after a code. */
const ENDS = ['Enter', 'Tab'];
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
 * Hears an ordinary barcode reader at a computer, which types like a keyboard, only faster, and ends with Enter or Tab.
 * The code goes to the screen that waits for scans; the field that happened to have the focus gets its text back.
 * Where nobody waits for scans, the code stays in the field like anything typed.
 */
export function listenToKeyboardReader(): () => void {
  let code = '';
  let begun = 0;
  let last = 0;
  let before: { field: Field; text: string } | undefined;

  const hear = (event: KeyboardEvent) => {
    const { key, timeStamp, target } = event;
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing || event.repeat) return;
    const inTime = timeStamp - last <= LONGEST_GAP;
    last = timeStamp;

    if (ENDS.includes(key)) {
      const isFast = inTime && timeStamp - begun <= FASTEST_HAND * code.length;
      const scanned = isFast ? code : '';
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
      begun = timeStamp;
      before = isField(target) ? { field: target, text: target.value } : undefined;
    }
    code += key;
  };

  window.addEventListener('keydown', hear, true);
  return () => window.removeEventListener('keydown', hear, true);
}
