import type { Area } from './area';
import { center } from './areas/center';
import { fund } from './areas/fund';
import { goods } from './areas/goods';
import { inventory } from './areas/inventory';
import { locks } from './areas/locks';
import { mall } from './areas/mall';
import { report } from './areas/report';
import { externalApps, identityServer, serviceDesk, tokens, userCenter } from './areas/signIn';
import { wholesale } from './areas/wholesale';

/** One module a service; a new call is a line in its table. */
export const areas: Area[] = [
  serviceDesk,
  externalApps,
  ...tokens,
  userCenter,
  identityServer,
  center,
  goods,
  inventory,
  ...locks,
  wholesale,
  fund,
  mall,
  report,
];
