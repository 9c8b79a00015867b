import { HeaderSearch } from '#/components/header/HeaderSearch';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BillShelves } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';

function BillGoodsByCategory() {
  const bill = useBill();
  return <BillShelves bill={bill} onPress={(item) => navigate('wms/material-bill/detail', { item, doc: bill.key })} />;
}

export const StackScreen = defineScreen({
  name: 'wms/material-bill/goods',
  component: BillGoodsByCategory,
  options: {
    title: $t({ defaultMessage: '选择加工商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('wms/material-bill/search')} />,
  },
});
