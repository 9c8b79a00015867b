import { ListItem } from '#/components/list/ListItem';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useCenterShop as findStores, type UserCenterShop } from '#/trade/mall/outsideOrder/omsService';

/** The stores whose stock outside platforms sell. A single one opens by itself. */
function StoreList({ navigation }: ScreenProps) {
  const stockOf = ({ id, name }: UserCenterShop) =>
    ['oms/store-stock/product-list', { branchId: id, branchName: name }] as const;
  const fetch = async ({ keywords, page, limit }: DocumentQuery, isRenewal?: true) => {
    const stores = (await findStores({ page, per_page: limit, name: keywords })).data?.data ?? [];
    const [first] = stores;
    // The last page may hold a single store, too.
    if (first && stores.length === 1 && page === 1 && !isRenewal && navigation.isFocused())
      navigation.replace(...stockOf(first));
    return stores;
  };
  return (
    <DocumentList<UserCenterShop>
      navigation={navigation}
      fetch={fetch}
      keyExtractor={({ id }) => String(id)}
      gap={0}
      search={{ placeholder: $t({ defaultMessage: '输入名称查询' }) }}
      renderItem={(store) => (
        <ListItem arrow title={store.name} onPress={() => navigation.navigate(...stockOf(store))} />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'oms/store-stock/store-list',
  component: StoreList,
  options: { title: $t({ defaultMessage: '选择查询门店' }) },
});
