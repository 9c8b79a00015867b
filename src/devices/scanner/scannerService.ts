import { listenToKeyboardReader } from '#/devices/scanner/keyboardReader';

let stop: (() => void) | undefined;

/** The browser's reader is a keyboard. The handheld has a service of its own, in the file beside this one. */
export const scannerService = {
  register(): void {
    stop ??= listenToKeyboardReader();
    // Comes after the first screen, which takes no codes.
    import('#/devices/scanner/scanDesk').catch(console.warn);
  },
  release(): void {
    stop?.();
    stop = undefined;
  },
};
