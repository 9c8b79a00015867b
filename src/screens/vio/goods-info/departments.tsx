import { HeaderAdd } from '#/components/header/HeaderAdd';
import { NameList, type NameParams } from '#/screens/vio/goods-info/NameList';
import { getDepartments } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params extends NameParams {
  /** "applyGoods" does not offer to add a department. */
  from?: string;
}

/** Returns the goods departments, or those that the user is limited to. */
async function findDepartments(): Promise<string[]> {
  const own = getSession().user.appUserDepartment;
  const names = (await getDepartments()).map(({ itemDepartmentName }) => itemDepartmentName);
  return own ? names.filter((name) => own.split(',').includes(name)) : names;
}

const Departments = (screen: ScreenProps<Params>) => <NameList {...screen} load={findDepartments} />;

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/departments',
  component: Departments,
  options: ({ navigation, route }) => ({
    title: $t({ defaultMessage: '选择部门' }),
    headerRight:
      route.params?.from === 'applyGoods'
        ? undefined
        : () => <HeaderAdd onPress={() => navigation.navigate('vio/goods-info/department')} />,
  }),
});
