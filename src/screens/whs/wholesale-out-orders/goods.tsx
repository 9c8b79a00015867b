import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { SaleCatalogue } from '#/trade/wholesale/sale/SaleCatalogue';
import { useSale } from '#/trade/wholesale/sale/sale';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Adds goods to a saved sale. */
function MoreGoods({ navigation }: ScreenProps) {
  const sale = useSale();
  const backToSale = () => navigate('whs/wholesale-out-orders/order', { id: sale.key! });
  return <SaleCatalogue sale={sale} navigation={navigation} onList={backToSale} />;
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out-orders/goods',
  component: MoreGoods,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
