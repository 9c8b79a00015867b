import { Platform, type View } from 'react-native';

/** Returns the DOM element of a view. Null on phones, which handle the focus themselves. */
const elementOf = (view: View | null) => (Platform.OS === 'web' ? (view as unknown as HTMLElement | null) : null);

export const focusedElement = (): Element | null => (Platform.OS === 'web' ? document.activeElement : null);

/** The number of overlays above each element. */
const covers = new Map<Element, number>();

function cover(element: Element, by: 1 | -1): void {
  const count = (covers.get(element) ?? 0) + by;
  if (count) covers.set(element, count);
  else covers.delete(element);
  element.toggleAttribute('inert', count > 0);
}

/** Returns the elements drawn before this one, which lie below it: on the whole screen, or in its parent element. */
function below(element: Element, whole: boolean): Element[] {
  const found: Element[] = [];
  const top = whole ? document.body : element.parentElement;
  for (let level: Element | null = element; level && level !== top; level = level.parentElement)
    for (let other = level.previousElementSibling; other; other = other.previousElementSibling) found.push(other);
  return found;
}

/**
 * Returns the element to focus in an alert: its field, which has no focus yet when the alert opens again while fading
 * out, or the last button, which confirms, so that Enter presses it.
 */
const firstTarget = (layer: HTMLElement): HTMLElement =>
  (layer.getAttribute('role') === 'alertdialog' &&
    (layer.querySelector<HTMLElement>('input, textarea') ??
      [...layer.querySelectorAll<HTMLElement>('button')].pop())) ||
  layer;

/** Ignores a key that is still held down since it opened the dialog. */
const ignoreHeldEnter = (event: KeyboardEvent) => {
  if (event.repeat && event.key === 'Enter') event.preventDefault();
};

/**
 * Moves the focus into an overlay and disables everything below it. The returned function undoes this and restores the
 * focus.
 */
export function coverScreen(view: View | null, opener: Element | null, whole: boolean): (() => void) | undefined {
  const layer = elementOf(view);
  if (!layer) return;
  if (!layer.contains(document.activeElement)) firstTarget(layer).focus({ preventScroll: true });
  const covered = below(layer, whole);
  for (const element of covered) cover(element, 1);
  layer.addEventListener('keydown', ignoreHeldEnter, true);

  return () => {
    layer.removeEventListener('keydown', ignoreHeldEnter, true);
    for (const element of covered) cover(element, -1);
    const { activeElement } = document;
    const free = !activeElement || activeElement === document.body || layer.contains(activeElement);
    if (free && opener instanceof HTMLElement) opener.focus({ preventScroll: true });
  };
}

/**
 * Whether a mouse button is down and has moved the focus. Browsers report the same after a tap. Menus of the browser
 * and dragged texts end the press without an event.
 */
let isPressing = false;
if (Platform.OS === 'web') {
  const note = ({ type }: MouseEvent) => {
    isPressing = type === 'mousedown';
  };
  for (const type of ['mousedown', 'mouseup', 'contextmenu', 'dragstart'] as const)
    document.addEventListener(type, note, true);
}

/** A field that loses the focus may raise a cover, which lets the press that caused it reach its button. */
function letPressEnd(mask: HTMLElement): void {
  if (!isPressing) return;
  mask.style.pointerEvents = 'none';
  const hold = () => void mask.style.removeProperty('pointer-events');
  document.addEventListener('mouseup', hold, { capture: true, once: true });
}

/** Disables keys that press buttons below a loading cover. Typing goes on, so that no letter is lost. */
export function holdKeys(view: View | null): (() => void) | undefined {
  const mask = elementOf(view);
  if (!mask) return;
  letPressEnd(mask);
  const hold = (event: KeyboardEvent) => {
    const target = event.target as Element;
    const typing = target.matches('input, textarea') && event.key === ' ';
    const lower = mask.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_PRECEDING;
    if (!lower || typing || !['Enter', ' '].includes(event.key)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  document.addEventListener('keydown', hold, true);
  return () => document.removeEventListener('keydown', hold, true);
}
