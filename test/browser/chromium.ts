import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first one draws no windows, which saves half the time of a test. */
const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Returns the browser named by CHROMIUM, or the first one on the PATH. */
export const chromiumPath = (): string | undefined =>
  process.env.CHROMIUM ??
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder: string) => NAMES.map((name) => join(folder, name)))
    .find(existsSync);
