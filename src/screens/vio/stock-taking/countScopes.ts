import { hasFeature } from '#/services/session/features';
import type { User } from '#/services/session/user';
import type { CheckOrderScope } from '#/trade/stock/count/stockTaking';

/** Returns the ranges that a user may count. Users who are limited to departments can't count a whole storehouse. */
export function countScopes(
  { appUserDepartment, bookCode }: Pick<User, 'appUserDepartment' | 'bookCode'>,
  departments: readonly string[] | undefined,
): CheckOrderScope[] {
  const own = appUserDepartment?.split(',') ?? [];
  const hasAll = !appUserDepartment || departments?.every((name) => own.includes(name));
  const scopes: [CheckOrderScope, boolean | undefined][] = [
    ['单品盘点', true],
    ['类别盘点', true],
    ['全场盘点', departments && hasAll],
    ['部门盘点', departments && hasFeature('departmentStockTaking', bookCode)],
    ['直销盘点', departments && hasFeature('directSaleStockTaking', bookCode)],
  ];
  return scopes.flatMap(([scope, isOffered]) => (isOffered ? scope : []));
}
