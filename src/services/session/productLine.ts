import { LICENSE_GUOSHU, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';

/** Supermarkets sell and count graded goods by their grades. */
export const isSupermarket = ({ branchProduct }: Pick<User, 'branchProduct'> = getSession().user): boolean =>
  branchProduct === LICENSE_SUPERMARKET;

/** Supermarkets and greengrocers: reports count what they sell in the unit of the goods that a grade belongs to. */
export const isMarket = (): boolean => isSupermarket() || getSession().user.branchProduct === LICENSE_GUOSHU;
