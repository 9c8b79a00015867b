import { useEffect } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { Modal } from '#/components/overlay/Modal';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { LineCount } from '#/documents/LineCount';
import { CountGoodsRow, openCountedGoods } from '#/screens/vio/stock-taking/CountGoodsRow';
import { useCountedGoods } from '#/screens/vio/stock-taking/useCountedGoods';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { useCountedOrder } from '#/trade/stock/count/countDocument';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

/** Explains once for each visit what the shown prices are used for. */
function usePriceNote(): void {
  useEffect(() => {
    if (!getSession().setting.checkOrderInByLastPrice) return;
    Modal.alert(undefined, $t({ defaultMessage: '当前盘点单，盘盈部分按界面读取单价入库，盘亏按原成本价出库' }), [
      { text: $t({ defaultMessage: '确定' }) },
    ]);
  }, []);
}

/** Returns the categories with some of these codes in their subtree. */
const holding = (nodes: CategoryTreeNode[], codes: readonly string[]): CategoryTreeNode[] =>
  nodes
    .filter(({ key }) => key.split(',').some((code) => codes.includes(code)))
    .map((node) => ({ ...node, children: holding(node.children, codes) }));

/** Shows the goods of an order by category, from the catalogue on the device. */
function CountGoods() {
  usePriceNote();
  const { details, category } = useCountedOrder();
  const known = useStateOf(stockTakingSlice, (state) => state.categories);
  const counted = category?.map(({ categoryCode }) => categoryCode);
  const categories = counted ? holding(known, counted) : known;
  const { findGoods, findScanned } = useCountedGoods();
  // Without a connection since the start there are no categories, but all goods can be listed.
  const all = [{ key: '', label: $t({ defaultMessage: '全部' }), children: [] }];
  return (
    <GoodsEntry
      categories={categories.length ? categories : all}
      getItems={(categoryCode, page, limit) => findGoods({ categoryCode }, page, limit)}
      getItemByScan={findScanned}
      lines={[]}
      renderItem={(goods) => <CountGoodsRow goods={goods} />}
      onScan={openCountedGoods}
      hearsFor={[]}
      footer={
        <ActionFooter
          left={<LineCount count={details.length} />}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/stock-taking/order', {}),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/stock-taking/goods',
  component: CountGoods,
  options: {
    title: $t({ defaultMessage: '商品列表' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('vio/stock-taking/search')} />,
  },
});
