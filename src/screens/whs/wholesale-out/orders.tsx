import { useRef } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { clientOption } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { replaceDraft } from '#/documents/replaceDraft';
import { usePersistAlert } from '#/documents/usePersistAlert';
import { readStorehouses } from '#/services/commonService/branches';
import type { Option } from '#/services/constants/sharedEnums';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ownRegions } from '#/trade/wholesale/documentFilter';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder, getWholesaleOrders } from '#/trade/wholesale/wholesaleService';
import { resumeSale } from '#/trade/wholesaleOut/resumeSale';
import { isPending } from '#/trade/wholesaleOut/sale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesaleOut/saleDraft';
import { goodsOfLines } from '#/trade/wholesaleOut/saleKind';
import { isWorkedOn, saleOfBooking } from '#/trade/wholesaleOut/saleOfBooking';

interface Filter {
  date: Duration;
  client?: Option;
}

export interface Params {
  refresh?: boolean;
}

const fields = (): FilterField<Filter>[] => [
  {
    key: 'date',
    type: 'duration-picker',
    label: $t({ defaultMessage: '提交日期' }),
    extraProps: { timeSpan: 180, exceptFuture: true },
  },
  { key: 'client', type: 'select', label: $t({ defaultMessage: '客户' }), group: () => clientOption() },
];

function findBookings({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<WholesaleOrder[]> {
  const [start, end] = getDuration(filter.date);
  return getWholesaleOrders({
    ...paging(page, limit),
    dateFrom: `${start} 00:00:00`,
    dateTo: `${end} 23:59:59`,
    dateType: '审核时间',
    bookOrderState: '',
    orderState: '审核',
    orderFid: keywords,
    regionNums: ownRegions(),
    clientFid: filter.client?.value,
  });
}

const LOOKS: Partial<Record<string, StateTag['type']>> = { 部分发货: 'success', 发货完成: 'process' };

const isUnfinished = ({ order }: SaleState): boolean => isPending(order) && !order.orderFid && order.details.length > 0;

type Storehouse = Awaited<ReturnType<typeof readStorehouses>>[number];

/** Where the user wants goods of wholesale to leave from. It is looked up once, with the first order that is sold. */
function usePreferredStorehouse(): () => Promise<Storehouse | undefined> {
  const found = useRef<{ storehouse?: Storehouse }>(undefined);
  return async () => {
    const { preferences, user } = getSession();
    const preferred = preferences.storehouse.wholesale;
    if (!preferred) return undefined;
    if (!found.current) {
      const storehouses = await readStorehouses(user.branchNum);
      found.current = { storehouse: storehouses.find(({ storehouseNum }) => storehouseNum === preferred) };
    }
    return found.current.storehouse;
  };
}

/** Makes a sale of what a wholesale order still leaves, in place of the unfinished one. */
function useSellBooking(): (orderFid: string) => void {
  const findStorehouse = usePreferredStorehouse();
  const { run } = useRequest(async (orderFid: string) => {
    const [booking, storehouse] = await Promise.all([
      getWholesaleOrder(orderFid, { queryFilter: true }),
      findStorehouse(),
    ]);
    const goods = await goodsOfLines(booking, { filterType: '批发销售' });
    const { preferences, user } = getSession();
    const made = saleOfBooking(booking, {
      goods,
      storehouse,
      userName: user.userName,
      scans: preferences.enableScanMode,
    });
    if (made.order.details.length === 0) {
      return Modal.error($t({ defaultMessage: '当前商品明细已经全部生成批发销售单，请前往批发销售单查看' }));
    }
    const draft = draftOf(wholesaleOutSlice);
    replaceDraft(isUnfinished(draft.get()) && isWorkedOn(draft.get()), () => {
      draft.set(made);
      if (isPending(made.order)) resumeSale(made.order);
      else navigate('whs/wholesale-out/order');
    });
  });
  return (orderFid) => void run(orderFid);
}

/** Audited wholesale orders: pressing one sells what is left of it. */
function BookingsToSell({ navigation }: ScreenProps<Params>) {
  const sell = useSellBooking();
  usePersistAlert(wholesaleOutSlice, isUnfinished, ({ order }) => resumeSale(order));
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '新增' }), onPress: () => navigate('whs/wholesale-out/preselect') },
  ]);
  const press = ({ orderFid, wholesaleBookEnablePayConfirm: isPaid }: WholesaleOrder) => {
    if (getSession().setting.wholesaleBookEnablePayConfirm && !isPaid) {
      return Modal.error($t({ defaultMessage: '批发订单还未付款不允许生成批发销售单' }));
    }
    sell(orderFid);
  };
  return (
    <DocumentList<WholesaleOrder, Filter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '输入批发订单号查询' }) }}
      filter={{ defaultValue: { date: 1, client: undefined }, data: fields() }}
      fetch={findBookings}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={{ type: LOOKS[order.orderSaleState ?? ''] ?? 'warning', text: order.orderSaleState ?? '' }}
          onPress={() => press(order)}
          facts={[
            [$t({ defaultMessage: '客户：' }), order.clientName],
            [$t({ defaultMessage: '提交时间：' }), order.orderAuditTime],
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out/orders',
  component: BookingsToSell,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
