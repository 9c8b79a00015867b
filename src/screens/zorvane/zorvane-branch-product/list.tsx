import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallStoreList } from '#/trade/mall/store/MallStoreList';
import type { ZorvaneBranch } from '#/trade/mall/store/zorvaneBranchService';

const goodsOf = ({ id, name }: ZorvaneBranch) =>
  ['zorvane/zorvane-branch-product/products-list', { branch_id: id, branch_name: name }] as const;

/** Whose goods are looked after. */
const ChooseStore = ({ navigation }: ScreenProps) => (
  <MallStoreList
    navigation={navigation}
    open={(store) => navigation.navigate(...goodsOf(store))}
    openOnly={(store) => navigation.replace(...goodsOf(store))}
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-branch-product/list',
  component: ChooseStore,
  options: { title: $t({ defaultMessage: '选择查询门店' }) },
});
