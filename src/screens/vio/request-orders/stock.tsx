import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RequestLineCard } from '#/trade/requisition/RequestLineCard';
import { useCart, useRequisition } from '#/trade/requisition/requisition';
import { SplitByStock } from '#/trade/requisition/SplitByStock';
import { mayChange } from '#/trade/requisition/savedRequisition';
import type { StockedGoods } from '#/trade/requisition/stockSplit';

export interface Params {
  /** The number of the requisition, which is open below. */
  doc: string;
  goodsList?: readonly StockedGoods[];
}

/** Splits a saved requisition by the stock of the centre. */
function OrderByStock({ route }: ScreenProps<Params>) {
  const { doc, goodsList } = route.params;
  const requisition = useRequisition();
  const editable = mayChange(useCart(requisition));
  return (
    <SplitByStock
      requisition={requisition}
      goodsList={goodsList}
      renderLine={(line) => (
        <RequestLineCard
          requisition={requisition}
          line={line}
          editable={false}
          removable={editable}
          onPress={(item) => navigate('vio/replenishment/detail', { item, doc, editable })}
        />
      )}
      onConfirm={() => navigate('vio/request-orders/order', { id: doc })}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/stock',
  component: OrderByStock,
  options: { title: $t({ defaultMessage: '要货单明细' }) },
});
