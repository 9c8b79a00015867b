import { NewName } from '#/components/input/NewName';
import { addUnit } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const NewUnit = (screen: ScreenProps) => (
  <NewName
    {...screen}
    placeholder={$t({ defaultMessage: '输入单位' })}
    save={(itemUnitName) => addUnit({ itemUnitName })}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/goods-info/unit',
  component: NewUnit,
  options: { title: $t({ defaultMessage: '新增单位' }) },
});
