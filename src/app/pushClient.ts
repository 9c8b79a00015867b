import type { PushClient } from '#/app/pushTypes';

/** Browsers have no push service. */
export const pushClient: PushClient | undefined = undefined;
