import type { PushClient } from '#/app/pushTypes';

/** Browsers have none. */
export const pushClient: PushClient | undefined = undefined;
