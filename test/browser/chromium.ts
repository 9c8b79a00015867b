import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first one draws no windows around its pages, which costs a test as much as what it does there. */
const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser named by CHROMIUM, else the first one on the PATH. */
export const chromiumPath = (): string | undefined =>
  process.env.CHROMIUM ??
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder: string) => NAMES.map((name) => join(folder, name)))
    .find(existsSync);
