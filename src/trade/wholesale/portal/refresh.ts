import { Subject } from '#/services/platform/runtime';

/** Tells the client's lists of orders that a document in them has changed. Where no list is open, nobody needs it. */
export const refresh = Subject();
