import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { LineCount } from '#/documents/LineCount';
import { pressGoods, scanGoods } from '#/screens/vio/check-mission/countGoods';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useShelfOrder } from '#/trade/stock/count/shelfCount';
import { findScannedShelfGoods, findShelfGoods } from '#/trade/stock/count/shelfGoods';

/** Shows the goods of a task by category, for the counted shelf. */
function ShelfGoods() {
  const order = useShelfOrder();
  return (
    <GoodsEntry
      getItems={(categoryCode, page, limit) => findShelfGoods(order, { categoryCode, ...paging(page, limit) })}
      getItemByScan={(code) => findScannedShelfGoods(order, code)}
      lines={[]}
      renderItem={(goods) => <GoodsChoice goods={goods} onPress={pressGoods} />}
      onScan={scanGoods}
      hearsFor={['vio/check-mission/search']}
      footer={
        <ActionFooter
          left={<LineCount count={order.preCheckOrderDetails.length} />}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/check-mission/check-order', {}),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/check-mission/goods',
  component: ShelfGoods,
  options: {
    title: $t({ defaultMessage: '商品查询' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('vio/check-mission/search')} />,
  },
});
