import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirmGoods } from '#/documents/askAboutGoods';
import { draftOf } from '#/documents/documentStore';
import { showDone } from '#/documents/resultPage';
import { mayReplace } from '#/documents/unfinished';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { usePayOrder } from '#/screens/vio/request-orders/usePayOrder';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { cartSlice } from '#/trade/requisition/cart';
import { copyRequisition } from '#/trade/requisition/copyRequisition';
import { type Requisition, useCart } from '#/trade/requisition/requisition';
import { endingSteps } from '#/trade/requisition/requisitionSteps';
import { isRequisitionPending } from '#/trade/requisition/savedRequisition';
import { readCentreStock, splitsByStock } from '#/trade/requisition/stockSplit';

/** The actions of a saved requisition. */
export function RequisitionActions({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const { orderFid } = order;
  const done = (title: string, message?: string) => showDone('vio/request-orders/orders', { title, message });
  const entryOf = useMenuSteps(requisition);

  const { run: copy } = useRequest(copyRequisition, {
    onSuccess: async ({ cart, outOfRange }) => {
      const goesOn =
        !outOfRange.length ||
        (await confirmGoods($t({ defaultMessage: '下列商品不在要货范围内，是否继续' }), outOfRange));
      if (!goesOn || !(await mayReplace({ slice: cartSlice }))) return;
      draftOf(cartSlice).set(cart);
      navigate('vio/replenishment/cart');
    },
  });
  const { run: split } = useRequest(readCentreStock, {
    onSuccess: (goodsList) => navigate('vio/request-orders/stock', { goodsList, doc: orderFid }),
  });
  const pay = usePayOrder(requisition);

  const actions: (HeaderAction | false)[] = [
    isRequisitionPending(order) &&
      may('要货单制单') && {
        title: $t({ defaultMessage: '添加商品' }),
        onPress: () => navigate('vio/replenishment/goods', { doc: orderFid }),
      },
    may('要货单制单') && { title: $t({ defaultMessage: '复制' }), onPress: () => void copy(order, false) },
    !isRequisitionPending(order) &&
      may('要货单制单') && { title: $t({ defaultMessage: '复制差异' }), onPress: () => void copy(order, true) },
    splitsByStock() && {
      title: $t({ defaultMessage: '有货无货' }),
      disabled: !order.details.length,
      onPress: () => void split(requisition.get()),
    },
    order.requestOrderSettlementState === 1 && { title: $t({ defaultMessage: '付款' }), onPress: pay },
    ...endingSteps(done).map((step) => entryOf(step, order)),
  ];
  return <HeaderOperators actions={actions.filter((action) => !!action)} />;
}
