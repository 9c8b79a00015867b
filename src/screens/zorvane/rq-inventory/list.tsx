import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallStoreList } from '#/trade/mall/store/MallStoreList';
import type { ZorvaneBranch } from '#/trade/mall/store/zorvaneBranchService';

const stockOf = ({ id, name }: ZorvaneBranch) =>
  ['zorvane/rq-inventory/products-list', { branch_id: id, branch_name: name }] as const;

/** Whose stock is looked after. */
const ChooseStore = ({ navigation }: ScreenProps) => (
  <MallStoreList
    navigation={navigation}
    open={(store) => navigation.navigate(...stockOf(store))}
    openOnly={(store) => navigation.replace(...stockOf(store))}
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/rq-inventory/list',
  component: ChooseStore,
  options: { title: $t({ defaultMessage: '选择查询门店' }) },
});
