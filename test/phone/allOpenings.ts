import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Openings } from '#test/phone/openings/opening';

const folder = join(__dirname, 'openings');

/** The parameters of every screen. */
export const openings: Openings = {};
for (const file of readdirSync(folder))
  Object.assign(openings, (require(join(folder, file)) as { openings?: Openings }).openings);
