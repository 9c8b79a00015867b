import { useRequest } from '#/components/hooks/useRequest';
import { draftOf } from '#/documents/documentStore';
import { useOfferDraft } from '#/documents/unfinished';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { newPurchase } from '#/trade/purchase/order/purchaseDocument';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { Preselect } from '#/trade/purchase/Preselect';

const openGoods = () => navigate('vio/purchase-order/goods', THE_DRAFT);
const unfinished = { slice: purchaseOrderSlice, goOn: openGoods };

function PurchasePreselect() {
  const storehouseNum = useSession(({ preferences }) => preferences.storehouse.purchaseRecieve);
  const draft = draftOf(purchaseOrderSlice);
  useOfferDraft(unfinished);

  const { run: start } = useRequest(newPurchase, {
    onSuccess: (state) => {
      draft.set(state);
      openGoods();
    },
  });
  return (
    <Preselect
      defaultStorehouseNum={storehouseNum}
      onConfirm={(header) => void start(header)}
      unfinished={unfinished}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/purchase-order/preselect',
  component: PurchasePreselect,
  options: { title: $t({ defaultMessage: '采购订货' }) },
});
