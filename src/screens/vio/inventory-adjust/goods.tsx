import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { AdjustGoodsRow } from '#/screens/vio/inventory-adjust/AdjustGoodsRow';
import { openDetail } from '#/screens/vio/inventory-adjust/openDetail';
import { shownTotals } from '#/services/documents/statistics';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { useAdjustment, useAdjustOrder } from '#/trade/stock/adjustment/adjustmentDocument';
import { findGoods, handleSearchGoods } from '#/trade/stock/adjustment/adjustmentGoods';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function AdjustGoods() {
  const adjustment = useAdjustment();
  const order = useAdjustOrder(adjustment);
  const { details } = order;
  const open = (goods: GoodsRecord) => openDetail(adjustment, goods);
  const mayPrice = useMay(STOCK_PRICE);
  return (
    <GoodsEntry
      getItems={(categoryCode, page, limit) => findGoods(order, { categoryCode, ...paging(page, limit) })}
      getItemByScan={(code) => handleSearchGoods(order, code)}
      lines={details}
      renderItem={(goods) => <AdjustGoodsRow adjustment={adjustment} goods={goods} onPress={open} />}
      onScan={open}
      hearsFor={['vio/inventory-adjust/search', 'vio/inventory-adjust/detail', 'vio/inventory-adjust/order']}
      footer={
        <ActionFooter
          {...shownTotals(details, mayPrice)}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/inventory-adjust/order', { doc: adjustment.key }),
            },
          ]}
        />
      }
    />
  );
}

function SearchGoods() {
  const { key: doc } = useAdjustment();
  return <HeaderSearch onPress={() => navigate('vio/inventory-adjust/search', { doc })} />;
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/goods',
  component: AdjustGoods,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <SearchGoods />,
  },
});
