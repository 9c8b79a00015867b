import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { confirmGoods } from '#/documents/askAboutGoods';
import { draftOf } from '#/documents/documentStore';
import { markStored } from '#/documents/openDocument';
import { showResult } from '#/documents/resultPage';
import { mayStartAnew } from '#/documents/unfinished';
import { usePayOrder } from '#/screens/vio/request-orders/usePayOrder';
import { navigate } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { cartSlice } from '#/trade/requisition/cart';
import { copyRequisition } from '#/trade/requisition/copyRequisition';
import { nextRequestStep } from '#/trade/requisition/dayState';
import { type Requisition, useCart } from '#/trade/requisition/requisition';
import { deleteRequisition, voidRequisition } from '#/trade/requisition/requisitionSteps';
import { isRequisitionPending } from '#/trade/requisition/savedRequisition';
import { readCentreStock, splitsByStock } from '#/trade/requisition/stockSplit';

const list = () =>
  ({
    text: $t({ defaultMessage: '继续操作' }),
    route: 'vio/request-orders/orders',
  }) as const;

/** What can be done with a saved requisition as a whole. */
export function RequisitionActions({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const { orderFid } = order;
  const privileges = useSession(({ user }) => user.privileges);
  const may = (right: string) => authUser(privileges, right);
  const done = (title: string, message?: string) => {
    markStored(requisition);
    showResult({ title, message, again: list(), replaces: true });
  };

  const { run: copy } = useRequest(copyRequisition, {
    onSuccess: async ({ cart, outOfRange }) => {
      const goesOn =
        !outOfRange.length ||
        (await confirmGoods($t({ defaultMessage: '下列商品不在要货范围内，是否继续' }), outOfRange));
      const openCart = () => navigate('vio/replenishment/cart');
      if (!goesOn || !(await mayStartAnew({ slice: cartSlice, goOn: openCart }))) return;
      draftOf(cartSlice).set(cart);
      openCart();
    },
  });
  const { run: remove } = useRequest(deleteRequisition, {
    onSuccess: () => done($t({ defaultMessage: '删除成功' })),
  });
  const { run: revoke } = useRequest(voidRequisition, {
    onSuccess: (reply) => {
      const number = reply?.otherInoutRefBillNo;
      done(
        $t({ defaultMessage: '作废成功' }),
        number && $t({ defaultMessage: '作废成功，自动生成费用单{number}' }, { number }),
      );
    },
  });
  const { run: split } = useRequest(readCentreStock, {
    onSuccess: (goodsList) => navigate('vio/request-orders/stock', { goodsList, doc: orderFid }),
  });
  const pay = usePayOrder(requisition);

  const ask = async (title: string, question: string, act: () => unknown) => {
    if (await confirm(question, { title })) act();
  };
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
    isRequisitionPending(order) &&
      may('要货单删除') && {
        title: $t({ defaultMessage: '删除' }),
        onPress: () =>
          void ask($t({ defaultMessage: '删除' }), $t({ defaultMessage: '请确认是否删除当前要货单?' }), () =>
            remove(orderFid),
          ),
      },
    nextRequestStep(order) === 'revoke' &&
      may('要货单作废') && {
        title: $t({ defaultMessage: '作废' }),
        onPress: () =>
          void ask($t({ defaultMessage: '作废' }), $t({ defaultMessage: '请确认是否作废当前要货单?' }), () =>
            revoke(orderFid),
          ),
      },
  ];
  return <HeaderOperators actions={actions.filter((action) => !!action)} />;
}
