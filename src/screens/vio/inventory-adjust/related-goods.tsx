import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { type RelatedParams, useRelatedGoods } from '#/screens/vio/inventory-adjust/useRelatedGoods';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useAdjustment, useAdjustOrder } from '#/trade/stock/adjustment/adjustmentDocument';
import { findGoods } from '#/trade/stock/adjustment/adjustmentGoods';

/** Chooses the goods that a whole adjustment applies to. */
function RelatedGoodsList(props: ScreenProps<RelatedParams>) {
  const pick = useRelatedGoods(props);
  const adjustment = useAdjustment();
  const order = useAdjustOrder(adjustment);
  return (
    <GoodsEntry
      getItems={(categoryCode, page, limit) => findGoods(order, { categoryCode, ...paging(page, limit) })}
      getItemByScan={(barcode) => findGoods(order, { barcode, offset: 0, limit: 1, ignoreItemTypes: '4' })}
      lines={order.details}
      renderItem={(goods) => <AdjustGoodsRow adjustment={adjustment} goods={goods} onPress={pick} />}
      onScan={pick}
      hearsFor={['vio/inventory-adjust/related-search']}
    />
  );
}

export type Params = RelatedParams;

export const StackScreen = defineScreen<RelatedParams>({
  name: 'vio/inventory-adjust/related-goods',
  component: RelatedGoodsList,
  options: ({ navigation, route }) => ({
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => (
      <HeaderSearch onPress={() => navigation.navigate('vio/inventory-adjust/related-search', route.params)} />
    ),
  }),
});
