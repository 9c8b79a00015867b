import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { openDetail } from '#/screens/vio/inventory-adjust/openDetail';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { findGoods } from '#/trade/inventory/adjustmentGoods';

const AdjustGoodsSearch = () => (
  <GoodsSearch
    limit={10}
    searchItems={(keywords, page, limit) => findGoods({ keywords, ignoreItemTypes: '4', ...paging(page, limit) })}
    renderItem={(goods) => <AdjustGoodsRow goods={goods} onPress={openDetail} />}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/search',
  component: AdjustGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
