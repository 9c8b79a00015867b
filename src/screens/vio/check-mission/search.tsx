import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { pressGoods } from '#/screens/vio/check-mission/countGoods';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useShelfOrder } from '#/trade/stock/count/shelfCount';
import { findShelfGoods } from '#/trade/stock/count/shelfGoods';

/** Finds the goods of a task by words. Scans go to the list below. */
function SearchShelfGoods() {
  const order = useShelfOrder();
  return (
    <GoodsSearch
      searchItems={(keywords, page, limit) => findShelfGoods(order, { keywords, ...paging(page, limit) })}
      renderItem={(goods) => <GoodsChoice goods={goods} onPress={pressGoods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/check-mission/search',
  component: SearchShelfGoods,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
