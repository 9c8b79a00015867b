import { NewName } from '#/components/input/NewName';
import { afterLook, isListed } from '#/documents/takeOnce';
import { addDepartment } from '#/services/goods/goodsInfoService';
import { getDepartments } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const makeDepartment = afterLook({
  name: 'itemDepartment',
  call: addDepartment,
  look: isListed(() => getDepartments(), 'itemDepartmentName'),
});

const NewDepartment = (screen: ScreenProps) => (
  <NewName
    {...screen}
    placeholder={$t({ defaultMessage: '输入部门名称' })}
    save={(itemDepartmentName) => makeDepartment({ itemDepartmentName })}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/goods-info/department',
  component: NewDepartment,
  options: { title: $t({ defaultMessage: '新增部门' }) },
});
