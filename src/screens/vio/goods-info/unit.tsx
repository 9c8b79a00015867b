import { NewName } from '#/components/input/NewName';
import { afterLook, isListed } from '#/documents/takeOnce';
import { addUnit, getUnits } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const makeUnit = afterLook({ name: 'itemUnit', call: addUnit, look: isListed(() => getUnits(), 'itemUnitName') });

const NewUnit = (screen: ScreenProps) => (
  <NewName
    {...screen}
    placeholder={$t({ defaultMessage: '输入单位' })}
    save={(itemUnitName) => makeUnit({ itemUnitName })}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/goods-info/unit',
  component: NewUnit,
  options: { title: $t({ defaultMessage: '新增单位' }) },
});
