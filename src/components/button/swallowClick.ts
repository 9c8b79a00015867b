import { Platform } from 'react-native';

/** After a pull a browser reports a click as well, which what lies under the finger must not take for a press. */
export function swallowClick(): void {
  if (Platform.OS !== 'web') return;
  const swallow = (click: MouseEvent) => click.stopPropagation();
  window.addEventListener('click', swallow, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', swallow, { capture: true }), 100);
}
