import { LICENSE_GUOSHU, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';

/** Whether the user works for a supermarket, which sells and counts graded goods by their grades. */
export const isSupermarket = ({ branchProduct }: Pick<User, 'branchProduct'> = getSession().user): boolean =>
  branchProduct === LICENSE_SUPERMARKET;

/**
 * Whether the user works for a supermarket or a greengrocer. Their reports count sales in the unit of the goods that a
 * grade belongs to.
 */
export const isMarket = (): boolean => isSupermarket() || getSession().user.branchProduct === LICENSE_GUOSHU;
