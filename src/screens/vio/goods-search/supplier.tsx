import { ScrollView } from 'react-native';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { relationFacts } from '#/screens/vio/goods-search/relationFacts';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemSupplier } from '#/trade/goods/search/goodsQueryService';

export interface Params {
  supplier: ItemSupplier;
  goods: GoodsRecord;
}

/** Shows the purchases of one product from a supplier. */
function SupplierOfGoods({ route }: ScreenProps<Params>) {
  const { supplier, goods } = route.params ?? {};
  if (!supplier || !goods) return <NoData />;
  return (
    <Page>
      <ScrollView>
        <GoodsView {...ofGoods(goods)} />
        <InfoCard title={supplier.supplierName} facts={relationFacts(supplier)} />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/supplier',
  component: SupplierOfGoods,
  options: { title: $t({ defaultMessage: '供应商' }) },
});
