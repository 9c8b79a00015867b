import { createListPicker } from '#/components/picker/createListPicker';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Driver } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { carTaskListUserManagement } from '#/trade/warehouse/basketReturn/basketReturnService';
import { readtransferbranch } from '#/trade/warehouse/logisticsService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

/** Returns the drivers of the centre that supplies the user's branch. */
async function findDrivers(): Promise<Driver[]> {
  const centre = await readtransferbranch({ branch_num: getSession().user.branchNum });
  if (!centre) return [];
  return carTaskListUserManagement({ ...warehouseOf(centre.branch_num), userType: '驾驶员' });
}

const SelectDriver = createListPicker<Driver>({
  fetch: findDrivers,
  keyOf: ({ userNum }) => String(userNum),
  labelOf: ({ personnelName }) => personnelName,
});

export const StackScreen = defineScreen({
  name: 'common/select-driver',
  component: SelectDriver,
  options: { title: $t({ defaultMessage: '选择驾驶员' }) },
});
