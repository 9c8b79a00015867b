import { type CategoryParams, CategoryPicker } from '#/screens/vio/goods-info/CategoryPicker';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type Params = CategoryParams;

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/parent-categories',
  component: CategoryPicker,
  options: { title: $t({ defaultMessage: '选择父类' }) },
});
