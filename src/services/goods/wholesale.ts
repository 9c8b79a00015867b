import { type CountedUnit, lineUnit } from '#/services/goods/units';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';

/** The unit that a wholesale line is counted in. */
export const getWholeSaleUseUnit = (
  goods: Parameters<typeof lineUnit>[0],
  setting: Pick<Setting, 'enableAssistUnit' | 'wholesaleInventoryUnit'>,
  user: Pick<User, 'branchRdc'>,
): CountedUnit =>
  lineUnit(goods, setting.wholesaleInventoryUnit && user.branchRdc ? 'Inventory' : 'Wholesale', setting);
