import { MultiSelect } from '#/components/picker/MultiSelect';
import { getDepartments } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Returns the goods departments, or those that the user is limited to. */
async function findDepartments() {
  const own = getSession().user.appUserDepartment;
  const departments = await getDepartments();
  return departments
    .map(({ itemDepartmentName }) => ({ value: itemDepartmentName, label: itemDepartmentName }))
    .filter(({ value }) => !own || own.split(',').includes(value));
}

const SelectDepartments = MultiSelect.create(findDepartments, {
  placeholder: () => $t({ defaultMessage: '输入部门名称搜索' }),
});

export const StackScreen = defineScreen({
  name: 'common/select-departments',
  component: SelectDepartments,
  options: { title: $t({ defaultMessage: '选择部门' }) },
});
