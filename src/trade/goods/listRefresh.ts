import { Subject } from '#/services/platform/runtime';

/** Tells the open lists of the goods archive that a goods was changed, so that they load again. */
export const listRefresh = Subject();
