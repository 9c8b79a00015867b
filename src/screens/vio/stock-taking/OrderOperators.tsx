import { useRoute } from '@react-navigation/native';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { showDone } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { dispatch, useSession, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { counting, hidesPrices, useCountedOrder } from '#/trade/stock/count/countDocument';
import { COUNT_LISTS } from '#/trade/stock/count/countDone';
import { type StockTakingOrder, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { snapshotOrder } from '#/trade/stock/count/stockTakingService';
import { useCountSteps } from '#/trade/stock/count/useCountSteps';

/** Whether goods can be added from the list. Orders of departments and tasks have a fixed range. */
function takesMoreGoods({ checkOrderScope, category }: StockTakingOrder, from: string | undefined): boolean {
  if (checkOrderScope === '类别盘点') return !!category?.length;
  return ['单品盘点', '全场盘点', '直销盘点'].includes(checkOrderScope) && from !== 'orders';
}

/** The actions of the order. */
export function OrderOperators() {
  const { from } = (useRoute().params ?? {}) as { from?: 'orders' };
  const order = useCountedOrder();
  const { orderFid } = order;
  const hasChanges = useStateOf(stockTakingSlice, ({ drafts }) => drafts.some((draft) => draft.orderFid === orderFid));
  const scans = useSession(({ preferences }) => preferences.enableScanMode);
  const { readPrices, removal } = useCountSteps(counting, () =>
    showDone(COUNT_LISTS[from ?? 'list'], { clear: () => counting.set(counting.slice.initialState) }),
  );
  const { run: snapshot } = useRequest(() => snapshotOrder(orderFid), {
    onSuccess: () => Toast.success($t({ defaultMessage: '操作成功' })),
  });

  const takeBack = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否撤销操作?' }))) dispatch(stockTakingSlice.actions.resetOrder());
  };
  const askAndSnapshot = async () => {
    const text = $t({ defaultMessage: '使用库存快照，系统将记录当前库存量，盘点后的数据会和库存快照比较' });
    if (await confirm(text, { title: $t({ defaultMessage: '库存快照' }) })) void snapshot();
  };
  const actions = [
    { title: $t({ defaultMessage: '撤销' }), disabled: !hasChanges, onPress: () => void takeBack() },
    !scans &&
      takesMoreGoods(order, from) && {
        title: $t({ defaultMessage: '继续添加' }),
        onPress: () => navigate('vio/stock-taking/goods'),
      },
    may('新增快照') && {
      title: $t({ defaultMessage: '库存快照' }),
      disabled: !orderFid,
      onPress: () => void askAndSnapshot(),
    },
    removal(order),
    !!orderFid &&
      !hidesPrices(order) && { title: $t({ defaultMessage: '读取最近进价' }), onPress: () => void readPrices() },
  ];
  return <HeaderOperators actions={actions} />;
}
