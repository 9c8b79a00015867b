import { createListPicker } from '#/components/picker/createListPicker';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getWarehouseDepartments, type WarehouseDepartment } from '#/trade/warehouse/directReceipt/receiveTaskService';

type Department = Pick<WarehouseDepartment, 'posItemDepartmentName'>;

/** Stands for all departments of the user. Openers compare this name. */
const ALL = '所有部门';

/** Returns the user's own departments, or all of them. */
async function findDepartments(): Promise<Department[]> {
  const { appUserDepartment, bookCode } = getSession().user;
  if (appUserDepartment) {
    return [ALL, ...appUserDepartment.split(',')].map((posItemDepartmentName) => ({ posItemDepartmentName }));
  }
  const departments = await getWarehouseDepartments({ systemBookCode: bookCode });
  return departments.filter(({ posItemDepartmentActived }) => posItemDepartmentActived);
}

const SelectDepartment = createListPicker<Department>({
  fetch: findDepartments,
  keyOf: ({ posItemDepartmentName }) => posItemDepartmentName,
  labelOf: ({ posItemDepartmentName }) => posItemDepartmentName,
});

export const StackScreen = defineScreen({
  name: 'common/select-department',
  component: SelectDepartment,
  options: { title: $t({ defaultMessage: '选择部门' }) },
});
