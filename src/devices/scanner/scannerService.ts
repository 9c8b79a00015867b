import { listenToKeyboardReader } from '#/devices/scanner/keyboardReader';

let stop: (() => void) | undefined;

/** In browsers the scanner is a reader that types like a keyboard. Handhelds have a service of their own. */
export const scannerService = {
  register(): void {
    stop ??= listenToKeyboardReader();
    // Loaded after the first screen, which takes no codes.
    import('#/devices/scanner/scanDesk').catch(console.warn);
  },
  release(): void {
    stop?.();
    stop = undefined;
  },
};
