import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RequestLineCard } from '#/trade/requisition/RequestLineCard';
import { useRequisition } from '#/trade/requisition/requisition';
import { SplitByStock } from '#/trade/requisition/SplitByStock';
import type { StockedGoods } from '#/trade/requisition/stockSplit';

export interface Params {
  goodsList?: readonly StockedGoods[];
}

/** Splits the cart by the stock of the centre. */
function CartByStock({ route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  return (
    <SplitByStock
      requisition={requisition}
      goodsList={route.params?.goodsList}
      renderLine={(line) => <RequestLineCard requisition={requisition} line={line} />}
      onConfirm={() => navigate('vio/replenishment/cart')}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/stock',
  component: CartByStock,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
