import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { SaleCatalogue } from '#/trade/wholesale/sale/SaleCatalogue';
import { useSale } from '#/trade/wholesale/sale/sale';

const SaleGoods = ({ navigation }: ScreenProps) => (
  <SaleCatalogue
    sale={useSale()}
    navigation={navigation}
    onList={() => navigate('whs/wholesale-out/order', THE_DRAFT)}
  />
);

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/goods',
  component: SaleGoods,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
