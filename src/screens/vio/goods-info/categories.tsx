import { HeaderAdd } from '#/components/header/HeaderAdd';
import { type CategoryParams, CategoryPicker } from '#/screens/vio/goods-info/CategoryPicker';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params extends CategoryParams {
  /** "goodsInfo" offers to add a category. */
  from?: string;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/categories',
  component: CategoryPicker,
  options: ({ navigation, route }) => ({
    title: $t({ defaultMessage: '选择类别' }),
    headerRight:
      route.params?.from === 'goodsInfo'
        ? () => <HeaderAdd onPress={() => navigation.navigate('vio/goods-info/category')} />
        : undefined,
  }),
});
