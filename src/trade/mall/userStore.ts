import type { ZorvaneUserBranch } from '#/services/mall/zorvaneUserService';
import type { Option } from '#/services/text/sharedEnums';

/** A user looks after the orders of every store, of one, or of none. */

export const hasStore = ({ id, all_branch }: ZorvaneUserBranch): boolean => !!all_branch || id !== undefined;

/** Whether orders of the store are the user's to handle. */
export const worksFor = ({ id, all_branch }: ZorvaneUserBranch, store: number | undefined): boolean =>
  !!all_branch || (id !== undefined && id === store);

/** The stores that lists begin with; none are chosen for those who work for all. */
export const usualStores = ({ id, name, all_branch }: ZorvaneUserBranch): Option<number>[] =>
  all_branch || id === undefined ? [] : [{ value: id, label: name ?? '' }];
