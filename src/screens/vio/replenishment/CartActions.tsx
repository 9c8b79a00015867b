import { askToClearGoods } from '#/components/header/askToClearGoods';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice, isLine } from '#/trade/requisition/cart';
import { createParamsByOrder, searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, requestedQty } from '#/trade/requisition/requestLine';
import { putLines, type Requisition, useCart } from '#/trade/requisition/requisition';
import { readCentreStock, splitsByStock } from '#/trade/requisition/stockSplit';

/** Returns the requisition in the form of the account set's own pages. */
const described = (cart: Cart) => ({
  in_branch_num: cart.branchNum,
  out_branch_num: cart.outBranchNum,
  request_order_fid: cart.orderFid,
  order_state_name: cart.orderStateName,
  order_state_code: cart.orderState,
  details: cart.details.map((line) => ({
    item_num: line.itemNum,
    item_bound_good: line.boundGood,
    qty: requestedQty(line),
    item_price: line.itemPrice,
    item_use_rate: line.itemUseRate,
    item_use_unit: line.itemUseUnit,
    item_unit: line.itemUnit,
  })),
});

interface Props {
  requisition: Requisition;
}

/** The actions of the cart. */
export function CartActions({ requisition }: Props) {
  const cart = useCart(requisition);
  const customApps = useSession(({ basicData }) => basicData.customApps);

  const { run: addNew } = useRequest(
    () => searchRequestGoods('', 1, 1_000_000, { queryOnlyNew: true, ...createParamsByOrder(cart) }),
    {
      onSuccess: (goods) => {
        if (!goods.length) return Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '暂无新品' }));
        const { details } = requisition.get();
        putLines(
          requisition,
          goods.filter((item) => !details.some(isLine(item))).map((item) => createRequestLine(item, true)),
        );
      },
    },
  );
  const { run: split } = useRequest(readCentreStock, {
    onSuccess: (goodsList) => navigate('vio/replenishment/stock', { goodsList }),
  });

  const clear = async () => {
    if (await askToClearGoods()) requisition.dispatch(cartSlice.actions.clear());
  };
  const askToAddNew = async () => {
    const title = $t({ defaultMessage: '添加新品' });
    if (await confirm($t({ defaultMessage: '请确认是否添加新品?' }), { title })) void addNew();
  };
  const dropEmpty = () =>
    requisition.dispatch(cartSlice.actions.filterItems(requisition.get().details.filter(({ count }) => count > 0)));

  const actions = [
    { title: $t({ defaultMessage: '清空' }), disabled: !cart.details.length, onPress: () => void clear() },
    { title: $t({ defaultMessage: '添加新品' }), onPress: () => void askToAddNew() },
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    splitsByStock() && {
      title: $t({ defaultMessage: '有货无货' }),
      disabled: !cart.details.length,
      onPress: () => void split(requisition.get()),
    },
    !!cart.isUnAuto && { title: $t({ defaultMessage: '删除0数量' }), onPress: dropEmpty },
    ...customApps
      .filter(({ category }) => category === '要货单')
      .map(({ name, url }) => ({
        title: name,
        onPress: () => navigate('external-apps/index', { name, url, payload: described(requisition.get()) }),
      })),
  ];
  return <HeaderOperators actions={actions} />;
}
