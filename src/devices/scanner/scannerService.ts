import { listenToKeyboardReader } from '#/devices/scanner/keyboardReader';

let stop: (() => void) | undefined;

/** The browser's reader is a keyboard. The handheld has a service of its own, in the file beside this one. */
export const scannerService = {
  register(): void {
    stop ??= listenToKeyboardReader();
  },
  release(): void {
    stop?.();
    stop = undefined;
  },
};
