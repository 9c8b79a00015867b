import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallStoreList } from '#/trade/mall/store/MallStoreList';

/** Chooses the store whose goods are shown. */
const ChooseStore = ({ navigation }: ScreenProps) => (
  <MallStoreList
    navigation={navigation}
    open={({ id, name }, go) =>
      go('zorvane/zorvane-branch-product/products-list', { branch_id: id, branch_name: name })
    }
    skipsOnly
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-branch-product/list',
  component: ChooseStore,
  options: { title: $t({ defaultMessage: '选择查询门店' }) },
});
