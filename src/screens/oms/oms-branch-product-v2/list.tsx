import { useState } from 'react';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { pickOptions } from '#/components/picker/pickers';
import { Text } from '#/components/text/Text';
import { DocumentList } from '#/documents/DocumentList';
import { draftOf } from '#/documents/documentStore';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import {
  goodsGroups,
  type OmsShopGoods,
  type PlatformStore,
  type ShopGoodsQuery,
  shopGoods,
} from '#/trade/mall/outsideOrder/omsService';
import { PlatformStoreRow } from '#/trade/mall/outsideOrder/PlatformStoreRow';
import { platformStoreSlice } from '#/trade/mall/outsideOrder/platformStore';
import { ShopGoodsRow, shopGoodsPrice } from '#/trade/mall/outsideOrder/ShopGoodsRow';

interface GoodsTab {
  key: string;
  title: string;
  asks: Pick<ShopGoodsQuery, 'status' | 'is_sale_out'>;
}
const goodsTabs = (): GoodsTab[] => [
  { key: 'onSale', title: $t({ defaultMessage: '上架', description: 'state' }), asks: { status: 10 } },
  { key: 'inStock', title: $t({ defaultMessage: '有库存' }), asks: { status: 10, is_sale_out: 0 } },
  { key: 'offSale', title: $t({ defaultMessage: '下架', description: 'state' }), asks: { status: 20 } },
];

interface Filter {
  /** Holds one group at most. */
  group: readonly Option<number>[];
}

function GoodsOfStore({ navigation, store }: Pick<ScreenProps, 'navigation'> & { store: PlatformStore }) {
  const storeId = store.value;
  return (
    <DocumentList<OmsShopGoods, Filter>
      navigation={navigation}
      fetch={async ({ keywords, filter: { group }, tab, page, limit }) => {
        const { asks } = goodsTabs().find(({ key }) => key === tab)!;
        const [chosen] = group;
        const asked = { store_id: storeId, title: keywords, ...asks, ...(chosen && { tag_id: chosen.value }) };
        return (await shopGoods({ page, per_page: limit, ...asked }))?.data ?? [];
      }}
      inputs={[storeId]}
      keyExtractor={({ id }) => String(id)}
      search={{ placeholder: $t({ defaultMessage: '请输入商品名称查询' }) }}
      filter={{
        defaultValue: { group: [] },
        data: [
          {
            key: 'group',
            type: 'multi-select',
            label: $t({ defaultMessage: '商品分组' }),
            group: ({ group: value }) =>
              pickOptions<number>({
                title: $t({ defaultMessage: '选择分组' }),
                value,
                multiple: false,
                fetch: () => goodsGroups({ store_id: storeId }),
              }),
          },
        ],
      }}
      tabs={goodsTabs()}
      renderItem={(good) => (
        <ShopGoodsRow
          goods={good}
          onPress={() => navigation.navigate('oms/oms-branch-product-v2/details', { good, storeId })}
        >
          <Text size="h3" color="error">
            {yuanText(shopGoodsPrice(good))}
          </Text>
          <Text size="h4" color="dark">
            {$t({ defaultMessage: '库存：' })}
            {good.quantity ?? 0}
          </Text>
        </ShopGoodsRow>
      )}
    />
  );
}

/** Shows the goods that the stores sell on outside platforms. Begins with the last chosen store. */
function PlatformGoods({ navigation }: ScreenProps) {
  const last = draftOf(platformStoreSlice);
  const [store, setStore] = useState(last.get().store);
  return (
    <Page>
      <PlatformStoreRow
        store={store}
        onChange={(chosen) => {
          setStore(chosen);
          if (chosen) last.set({ store: chosen });
        }}
      />
      {store ? (
        // Groups belong to their store.
        <GoodsOfStore key={store.value} navigation={navigation} store={store} />
      ) : (
        <NoData text={$t({ defaultMessage: '请先选择平台门店' })} />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'oms/oms-branch-product-v2/list',
  component: PlatformGoods,
  options: { title: $t({ defaultMessage: '平台商品' }) },
});
