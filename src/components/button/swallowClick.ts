import { Platform } from 'react-native';

/** Drops the click that a browser reports at the end of a pull, so that nothing under the finger is pressed. */
export function swallowClick(): void {
  if (Platform.OS !== 'web') return;
  const swallow = (click: MouseEvent) => click.stopPropagation();
  window.addEventListener('click', swallow, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', swallow, { capture: true }), 100);
}
