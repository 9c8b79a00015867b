import type { DocumentQuery } from '#/documents/DocumentList';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useCenterShop as findStores } from '#/trade/mall/outsideOrder/omsService';
import { StoreList } from '#/trade/mall/store/StoreList';

const find = async ({ keywords, page, limit }: DocumentQuery) => {
  const stores = (await findStores({ page, per_page: limit, name: keywords })).data?.data ?? [];
  // A single store on a later page isn't the only one.
  return { stores, isOnly: page === 1 && stores.length === 1 };
};

/** Shows the stores whose stock is sold on outside platforms. */
const ChooseStore = ({ navigation }: ScreenProps) => (
  <StoreList
    navigation={navigation}
    find={find}
    open={({ id, name }, go) => go('oms/store-stock/product-list', { branchId: id, branchName: name })}
    skipsOnly
  />
);

export const StackScreen = defineScreen({
  name: 'oms/store-stock/store-list',
  component: ChooseStore,
  options: { title: $t({ defaultMessage: '选择查询门店' }) },
});
