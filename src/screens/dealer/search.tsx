import { CameraScanner } from '#/components/media/CameraScanner';
import { Toast } from '#/components/overlay/Toast';
import { DocumentList } from '#/documents/DocumentList';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { WholesaleGoodsCard } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import { cart } from '#/trade/wholesale/portal/dealerCart';
import { dealerGoods, lacksTemplate } from '#/trade/wholesale/portal/dealerGoods';
import { searchDealerItems } from '#/trade/wholesale/portal/dealerService';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';

async function find(keywords: string, page: number, limit: number): Promise<WholesaleGoods[]> {
  const { order } = cart.get();
  if (lacksTemplate(order)) {
    Toast.info($t({ defaultMessage: '请先选择订货模板' }), 1);
    return [];
  }
  const { filterWholesaleNoStock, filter } = getSession().preferences;
  return searchDealerItems(keywords, page, limit, {
    ...dealerGoods(order),
    filterInverytoryAmountZero: filterWholesaleNoStock || filter.wholesale.filterRequestNoStock,
    sortField: 'itemSequence',
    sortType: 'asc',
  });
}

/** Finds goods by words or by a scanned code, and lets the client order them. */
const SearchItems = ({ navigation }: ScreenProps) => (
  <DocumentList<WholesaleGoods>
    navigation={navigation}
    gap={0}
    search={{
      placeholder: $t({ defaultMessage: '搜索' }),
      autoFocus: true,
      onScan: (code, search) => code && search(code),
      scansAbove: true,
    }}
    fetch={({ keywords, page, limit }) => find(keywords, page, limit)}
    keyExtractor={({ itemNum }) => String(itemNum)}
    renderItem={(goods) => (
      <WholesaleGoodsCard
        booking={cart}
        goods={goods}
        numberOfLines={2}
        onPress={(pressed, item) => navigate('dealer/detail', { goods: pressed, item, doc: cart.key })}
      />
    )}
  />
);

export const StackScreen = defineScreen({
  name: 'dealer/search',
  component: SearchItems,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
