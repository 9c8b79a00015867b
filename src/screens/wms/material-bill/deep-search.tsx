import { type MaterialParams, useMaterialChoice } from '#/screens/wms/material-bill/useMaterialChoice';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { anyGoods, BillSearch } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';

export type Params = MaterialParams;

const MaterialSearch = (screen: ScreenProps<Params>) => (
  <BillSearch bill={useBill()} query={anyGoods} onPress={useMaterialChoice(screen)} />
);

export const StackScreen = defineScreen<Params>({
  name: 'wms/material-bill/deep-search',
  component: MaterialSearch,
  options: { title: $t({ defaultMessage: '搜索物料' }) },
});
