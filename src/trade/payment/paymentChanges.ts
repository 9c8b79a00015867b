import { Subject } from '#/services/platform/runtime';

/** Tells the list of payment orders that one of them has changed. */
export const paymentChanges = Subject();
