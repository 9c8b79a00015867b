import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { type RelatedParams, useRelatedGoods } from '#/screens/vio/inventory-adjust/useRelatedGoods';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useAdjustment } from '#/trade/stock/adjustment/adjustmentDocument';
import { findGoods } from '#/trade/stock/adjustment/adjustmentGoods';

function RelatedSearch(props: ScreenProps<RelatedParams>) {
  const pick = useRelatedGoods(props);
  const adjustment = useAdjustment();
  return (
    <GoodsSearch
      limit={10}
      searchItems={(keywords, page, limit) => findGoods(adjustment.get().order, { keywords, ...paging(page, limit) })}
      renderItem={(goods) => <AdjustGoodsRow adjustment={adjustment} goods={goods} onPress={pick} />}
    />
  );
}

export type Params = RelatedParams;

export const StackScreen = defineScreen<RelatedParams>({
  name: 'vio/inventory-adjust/related-search',
  component: RelatedSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
