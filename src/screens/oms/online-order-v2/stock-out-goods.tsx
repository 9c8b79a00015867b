import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { DocumentList } from '#/documents/DocumentList';
import { type Step, useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { cancelLackItem, type OmsShopGoods, type PlatformStore, shopGoods } from '#/trade/mall/outsideOrder/omsService';
import { PlatformStoreRow } from '#/trade/mall/outsideOrder/PlatformStoreRow';
import { ShopGoodsRow } from '#/trade/mall/outsideOrder/ShopGoodsRow';

/** The group of goods that are out of stock, which every store has. */
const OUT_OF_STOCK = -2;

/** Marks goods as available again. */
const restocking = (store: PlatformStore): Step<OmsShopGoods> => ({
  text: $t({ defaultMessage: '取消缺货' }),
  isOffered: () => true,
  checks: [({ title }) => confirm($t({ defaultMessage: '是否取消{title}商品的缺货' }, { title }))],
  act: ({ id }) => cancelLackItem({ shop_id: store.value, shop_goods_id: id }),
});

function LackingGoods({ navigation, store }: Pick<ScreenProps, 'navigation'> & { store: PlatformStore }) {
  const list = useRef<ListViewRef<OmsShopGoods>>(null);
  const take = useSteps(() => void list.current?.renew());
  const restock = restocking(store);
  return (
    <DocumentList<OmsShopGoods>
      ref={list}
      navigation={navigation}
      fetch={async ({ keywords, page, limit }) => {
        const asked = {
          store_id: store.value,
          title: keywords,
          status: 10,
          lacked: true,
          tag_id: OUT_OF_STOCK,
        } as const;
        return (await shopGoods({ page, per_page: limit, ...asked }))?.data ?? [];
      }}
      inputs={[store.value]}
      keyExtractor={({ id }) => String(id)}
      search={{ placeholder: $t({ defaultMessage: '请输入是商品名称查询' }), delay: 1000 }}
      renderItem={(goods) => (
        <ShopGoodsRow goods={goods}>
          <View style={styles.right}>
            <Button size="xs" type="warning" onPress={() => void take(restock, goods)}>
              {restock.text}
            </Button>
          </View>
        </ShopGoodsRow>
      )}
    />
  );
}

/** Shows goods that are out of stock. Buyers can't order them until the store has them again. */
function StockOutGoods({ navigation }: ScreenProps) {
  const [store, setStore] = useState<PlatformStore>();
  /** Opens the choice again after the user has cancelled it. */
  const [tries, setTries] = useState(0);
  return (
    <Page>
      <PlatformStoreRow
        key={tries}
        store={store}
        onChange={(chosen) => {
          setStore(chosen);
          if (!chosen) setTries(tries + 1);
        }}
      />
      {store ? (
        <LackingGoods navigation={navigation} store={store} />
      ) : (
        <NoData text={$t({ defaultMessage: '请先选择平台门店' })} />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ right: { marginLeft: 'auto' } });

export const StackScreen = defineScreen({
  name: 'oms/online-order-v2/stock-out-goods',
  component: StockOutGoods,
  options: { title: $t({ defaultMessage: '缺货商品' }) },
});
