import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { EDIT_DEPARTMENTS } from '#/trade/goods/company/baseRights';
import type { DepartmentRecord } from '#/trade/goods/company/companyGoods';
import { getProductDepartmentTotalList } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  value?: DepartmentRecord;
  onChange?: (department: DepartmentRecord) => void;
}

function Departments(screen: ScreenProps<Params>) {
  const { value, onChange } = screen.route.params ?? {};
  const own = useSession(({ user }) => user.appUserDepartment);
  /** Some users only work for a few departments. */
  const load = async () => {
    const departments = await getProductDepartmentTotalList({ keyword: '', enable_flag: true });
    const names = own ? own.split(',') : undefined;
    return names ? departments.filter(({ item_department_name }) => names.includes(item_department_name)) : departments;
  };
  return (
    <RecordPicker
      {...screen}
      form={{ route: 'setting-center/new-goods-info/new-department', right: EDIT_DEPARTMENTS }}
      limit={WHOLE}
      fetch={load}
      keyOf={({ id }) => id}
      titleOf={({ item_department_name }) => item_department_name}
      isChosen={({ item_department_code }) => item_department_code === value?.item_department_code}
      onPick={onChange}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/departments',
  component: Departments,
  options: {
    title: $t({ defaultMessage: '选择部门' }),
  },
});
