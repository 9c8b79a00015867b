import { useHeaderActions } from '#/components/header/useHeaderActions';
import { pickFrom } from '#/components/picker/pickFrom';
import { type MaterialParams, useMaterialChoice } from '#/screens/wms/material-bill/useMaterialChoice';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { anyGoods, BillShelves } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';
import type { BillGoods } from '#/trade/production/materialBill/materialBill';

export type Params = MaterialParams;

function Materials(screen: ScreenProps<Params>) {
  const bill = useBill();
  const choose = useMaterialChoice(screen);
  const search = async () => {
    const { entry } = screen.route.params;
    const found = await pickFrom<[BillGoods]>('wms/material-bill/deep-search', { entry, doc: bill.key });
    if (found) choose(found[0]);
  };
  useHeaderActions(screen.navigation, [
    { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: () => void search() },
  ]);
  return <BillShelves bill={bill} query={anyGoods} onPress={choose} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/material-bill/deep-goods',
  component: Materials,
  options: { title: $t({ defaultMessage: '选择物料' }) },
});
