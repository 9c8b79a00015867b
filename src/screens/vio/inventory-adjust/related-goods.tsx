import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { type RelatedParams, useRelatedGoods } from '#/screens/vio/inventory-adjust/useRelatedGoods';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useAdjustmentDraft } from '#/trade/inventory/adjustmentDraft';
import { findGoods } from '#/trade/inventory/adjustmentGoods';

/** The goods that a whole adjustment is about. */
function RelatedGoodsList(props: ScreenProps<RelatedParams>) {
  const pick = useRelatedGoods(props);
  const { details } = useAdjustmentDraft();
  return (
    <GoodsEntry
      getItems={(categoryCode, page, limit) => findGoods({ categoryCode, ...paging(page, limit) })}
      getItemByScan={(barcode) => findGoods({ barcode, offset: 0, limit: 1, ignoreItemTypes: '4' })}
      lines={details}
      renderItem={(goods) => <AdjustGoodsRow goods={goods} onPress={pick} />}
      onScan={pick}
      hearsFor={['vio/inventory-adjust/related-search']}
    />
  );
}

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
