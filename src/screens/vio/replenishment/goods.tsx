import { useLayoutEffect, useState } from 'react';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Loaded } from '#/components/page/Loaded';
import {
  firstGoodsFilter,
  goodsFilterFields,
  keepGoodsFilter,
  type RequestGoodsFilter,
  usualGoodsFilter,
} from '#/screens/vio/replenishment/goodsFilter';
import { RequestShelves } from '#/screens/vio/replenishment/RequestShelves';
import { showCycle } from '#/screens/vio/replenishment/showCycle';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { readGoodsGroups } from '#/trade/requisition/goodsGroups';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { useCart, useRequestPolicies, useRequisition } from '#/trade/requisition/requisition';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function titleOf({ requestOrderType }: Pick<Cart, 'requestOrderType'>): string {
  if (requestOrderType === 1) return $t({ defaultMessage: '门店加货' });
  return requestOrderType === FORCED ? $t({ defaultMessage: '门店强配' }) : $t({ defaultMessage: '门店补货' });
}

/** Shows the goods that a shop can order. The filter sets their groups. */
function RequisitionGoods({ navigation }: ScreenProps) {
  const requisition = useRequisition();
  const { requestBatchId } = useCart(requisition);
  const [initialValue] = useState(firstGoodsFilter);
  const filter = useFilter<RequestGoodsFilter>({
    defaultValue: usualGoodsFilter,
    initialValue,
    data: goodsFilterFields(requisition.get()),
    onChange: keepGoodsFilter,
  });
  const groups = useLoad(() => readGoodsGroups(requisition.get()), [filter.state.replenishForm, requisition]);
  useRequestPolicies(requisition);

  const { run: tellCycle } = useRequest(showCycle);
  useLayoutEffect(() => navigation.setOptions({ title: titleOf(requisition.get()) }), [navigation, requisition]);
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '要货周期' }),
      icon: 'tip',
      disabled: !requestBatchId,
      onPress: () => void tellCycle(requisition.get()),
    },
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('vio/replenishment/search', { doc: requisition.key }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);

  return (
    <>
      <Loaded from={groups}>
        {(found) => <RequestShelves requisition={requisition} groups={found} filter={filter.state} />}
      </Loaded>
      {filter.modal}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/replenishment/goods',
  component: RequisitionGoods,
  options: { title: $t({ defaultMessage: '门店补货' }) },
});
