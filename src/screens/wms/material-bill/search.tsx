import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BillSearch } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';

function BillGoodsSearch() {
  const bill = useBill();
  return <BillSearch bill={bill} onPress={(item) => navigate('wms/material-bill/detail', { item, doc: bill.key })} />;
}

export const StackScreen = defineScreen({
  name: 'wms/material-bill/search',
  component: BillGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索加工商品' }) },
});
