import { askToClearGoods } from '#/components/header/askToClearGoods';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { WhenOpen } from '#/documents/openDocument';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { showAdjustmentDone } from '#/screens/vio/inventory-adjust/adjustmentDone';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import { $t } from '#/services/text/intl';
import { type Adjustment, useAdjustOrder } from '#/trade/stock/adjustment/adjustmentDocument';
import { type AdjustOrder, inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { deleteAdjustOrder } from '#/trade/stock/adjustment/inventoryAdjustService';
import { openAdjustmentGoodsEntry } from '#/trade/stock/adjustment/openGoodsEntry';

/** The actions of an opened adjustment. */
export const AdjustActions = () => (
  <WhenOpen slice={inventoryAdjustSlice}>{(adjustment) => <Actions adjustment={adjustment} />}</WhenOpen>
);

function Actions({ adjustment }: { adjustment: Adjustment }) {
  const order = useAdjustOrder(adjustment);
  const { orderState, details } = order;
  const isOpen = orderState === 1;
  const { run: goOn } = useRequest(() => openAdjustmentGoodsEntry(adjustment));
  const entryOf = useMenuSteps(adjustment);
  const remove = removal(
    $t({ defaultMessage: '请确认是否删除当前调整单?' }),
    {
      isOffered: (now: AdjustOrder) => now.orderState === 1 && !!now.orderFid,
      act: (now) => deleteAdjustOrder({ orderFid: now.orderFid, user: getUserInfo(getSession().user) }),
      after: () => showAdjustmentDone(adjustment, $t({ defaultMessage: '删除成功' })),
    },
    $t({ defaultMessage: '删除' }),
  );
  const clear = async () => {
    if (await askToClearGoods()) adjustment.dispatch(inventoryAdjustSlice.actions.clearItems());
  };
  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    isOpen && details.length > 0 && { title: $t({ defaultMessage: '清空' }), onPress: () => void clear() },
    isOpen && { title: $t({ defaultMessage: '继续添加' }), onPress: () => void goOn() },
    entryOf(remove, order),
  ];
  return <HeaderOperators actions={actions} />;
}
