import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { openDetail } from '#/screens/vio/inventory-adjust/openDetail';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useAdjustment } from '#/trade/stock/adjustment/adjustmentDocument';
import { findGoods } from '#/trade/stock/adjustment/adjustmentGoods';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function AdjustGoodsSearch() {
  const adjustment = useAdjustment();
  const { order } = adjustment.get();
  return (
    <GoodsSearch
      limit={10}
      searchItems={(keywords, page, limit) =>
        findGoods(order, { keywords, ignoreItemTypes: '4', ...paging(page, limit) })
      }
      renderItem={(goods) => (
        <AdjustGoodsRow adjustment={adjustment} goods={goods} onPress={(pressed) => openDetail(adjustment, pressed)} />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/search',
  component: AdjustGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
