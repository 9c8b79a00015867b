import { deviceEvents } from '#/services/platform/deviceEvents';
import { isCodeInNumber, keyBurst } from '#/services/platform/keyBurst';

/** The keys that readers send after a code. */
const ENDS = ['Enter', 'Tab'];
const NO_TEXT = ['checkbox', 'radio', 'button', 'submit', 'file', 'range'];

type Field = HTMLInputElement | HTMLTextAreaElement;
const isField = (target: EventTarget | null): target is Field =>
  target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && !NO_TEXT.includes(target.type));

/** Returns the key, also if a Chinese input method has taken a digit first. Letters are lost to it. */
const keyOf = ({ key, code }: KeyboardEvent): string =>
  (key === 'Process' && /^(?:Digit|Numpad)(\d)$/.exec(code)?.[1]) || key;

/** Sets the text of a field like typing does, so that its component is notified. */
function retype(field: Field, text: string): void {
  const prototype = Object.getPrototypeOf(field);
  Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

/**
 * Reads a barcode reader at a computer, which types like a fast keyboard and ends with Enter or Tab. Its keys press no
 * buttons. The code is sent as `onScanSuccess`, and a focused field gets its earlier text and the focus back. Only if no
 * screen waits for codes, a field that isn't for quantities keeps the code. Its Enter may then start a search, but
 * doesn't confirm a dialog.
 */
export function listenToKeyboardReader(): () => void {
  const burst = keyBurst();
  /**
   * The fields that the burst has reached, with their texts before. One that refuses a long number loses the focus
   * before the end, and the line of the code before may open in between.
   */
  const reached = new Map<Field, string>();

  const hear = (event: KeyboardEvent) => {
    const { timeStamp, target } = event;
    const key = keyOf(event);
    const holdBack = () => {
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    // A line feed is a second Enter or Ctrl+J.
    if (burst.isEnding(timeStamp) && (event.ctrlKey || ENDS.includes(key))) return holdBack();
    if (event.ctrlKey || event.metaKey || event.altKey || event.isComposing || event.repeat) return;
    const field = isField(target) ? target : undefined;

    if (!ENDS.includes(key)) {
      if (key.length !== 1) return burst.touch(timeStamp);
      const isNext = burst.type(key, timeStamp);
      if (!isNext) reached.clear();
      if (field && !reached.has(field)) reached.set(field, field.value);
      if (isNext && !field) holdBack();
      return;
    }
    const { isNext, code } = burst.end(timeStamp);
    if (!field && isNext) holdBack();
    const isNumber = !!field?.dataset.quantity;
    if (!code || (isNumber && !isCodeInNumber(code))) return;
    if (field && !isNumber && !deviceEvents.heard('onScanSuccess')) {
      if (field.closest('[aria-modal]')) holdBack();
      return;
    }
    holdBack();
    for (const [typedInto, before] of reached) retype(typedInto, before);
    [...reached.keys()].at(-1)?.focus();
    deviceEvents.emit('onScanSuccess', code);
  };

  window.addEventListener('keydown', hear, true);
  return () => window.removeEventListener('keydown', hear, true);
}
