import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import type { ZorvaneSelfShippedCode, ZorvaneUserBranch } from '#/services/mall/zorvaneUserService';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** Whether the user handles the orders of any store: of one, or of all. */
export const hasStore = ({ id, all_branch }: ZorvaneUserBranch): boolean => !!all_branch || id !== undefined;

/** For users without a store, who can't handle orders. */
export const noStoreText = (): string => $t({ defaultMessage: '您还没有核销门店，请先在商城核销设置中选择门店' });

/** Whether the user handles the orders of this store. */
export const worksFor = ({ id, all_branch }: ZorvaneUserBranch, store: number | undefined): boolean =>
  !!all_branch || (id !== undefined && id === store);

/** The default stores of lists; empty for users who handle the orders of all stores. */
export const usualStores = ({ id, name, all_branch }: ZorvaneUserBranch): Option<number>[] =>
  all_branch || id === undefined ? [] : [{ value: id, label: name ?? '' }];

export type Validity = 'today' | 'forever' | 'over';

/** Says how long buyers can fetch their goods with a code. */
export function validityOf(
  { deadline }: ZorvaneSelfShippedCode,
  today = dayjs(serverNow()).format('YYYY-MM-DD'),
): Validity {
  if (deadline === today) return 'today';
  return deadline && deadline < today ? 'over' : 'forever';
}
