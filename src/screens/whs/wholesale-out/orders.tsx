import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { clientOption } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOfferDraft } from '#/documents/unfinished';
import { useSellBooking } from '#/screens/whs/wholesale-out/useSellBooking';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { ownRegions } from '#/services/partners/regions';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { mayOpen } from '#/trade/tiles/screenRights';
import { resumeSale } from '#/trade/wholesale/sale/resumeSale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import type { ListedWholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrders } from '#/trade/wholesale/wholesaleService';

interface Filter {
  date: Duration;
  client?: Option;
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

function findBookings({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedWholesaleOrder[]> {
  return getWholesaleOrders({
    ...paging(page, limit),
    ...timesOf(filter.date),
    dateType: '审核时间',
    bookOrderState: '',
    orderState: '审核',
    orderFid: keywords,
    regionNums: ownRegions(),
    clientFid: filter.client?.value,
  });
}

const LOOKS: Partial<Record<string, StateTag['type']>> = { 部分发货: 'success', 发货完成: 'process' };

/**
 * Returns the delivery state of an order. For orders that staff have booked, the back office has none until goods
 * leave.
 */
const saleProgress = ({ orderSaleState: state }: ListedWholesaleOrder): StateTag | undefined =>
  state ? { type: LOOKS[state] ?? 'warning', text: inWords(state) } : undefined;

const unfinished = { slice: wholesaleOutSlice, goOn: ({ order }: SaleState) => resumeSale(order) };

/** Shows the audited wholesale orders whose goods can be sold. */
function BookingsToSell({ navigation }: ScreenProps) {
  const sell = useSellBooking();
  useOfferDraft(unfinished);
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '新增' }),
      disabled: !mayOpen('whs/wholesale-out/preselect'),
      onPress: () => navigate('whs/wholesale-out/preselect'),
    },
  ]);
  return (
    <DocumentList<ListedWholesaleOrder, Filter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '输入批发订单号查询' }) }}
      filter={{ defaultValue: { date: PRESET.threeDays, client: undefined }, data: fields() }}
      fetch={findBookings}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={saleProgress(order)}
          onPress={() => sell(order)}
          facts={[
            [$t({ defaultMessage: '客户：' }), order.clientName],
            [$t({ defaultMessage: '提交时间：' }), order.orderAuditTime],
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/orders',
  component: BookingsToSell,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
