import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallStoreList } from '#/trade/mall/store/MallStoreList';

/** Shows the stores of the mall. A press opens their settings. */
const Stores = ({ navigation }: ScreenProps) => (
  <MallStoreList
    navigation={navigation}
    open={({ id }, go) => go('zorvane/zorvane-branch-v2/detail', { branch_id: id })}
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-branch-v2/list',
  component: Stores,
  options: { title: $t({ defaultMessage: '门店列表' }) },
});
