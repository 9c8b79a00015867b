import { type ComponentProps, useState } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { ownBranchOption, usersBranch } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DeliveryCard } from '#/screens/wms/delivery-reservation/DeliveryCard';
import { PRESET } from '#/services/dates/presets';
import { WHOLE_LIST } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { centreOfUser, cubicMetres } from '#/trade/warehouse/deliveryAppointment/appointment';
import {
  type BookOrderQuery,
  type DeliveryAppointment,
  deliveryAppointmentOrderList,
  getOrdersToAppoint,
  type OutWarehouseBookOrder,
} from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';

type TabKey = 'waiting' | 'appointed' | 'loaded';

/** The chosen date type of each tab, by its index under the tab's key. */
interface Filter extends Record<TabKey, number> {
  date: number;
  branch: Option<number>;
}

/** These texts are sent. */
const DATE_TYPES: Record<TabKey, readonly string[]> = {
  waiting: ['审核日期', '配送日期'],
  appointed: ['创建日期'],
  loaded: ['预约日期'],
};

const dateTypeNames = (): Record<string, string> => ({
  审核日期: $t({ defaultMessage: '审核日期' }),
  配送日期: $t({ defaultMessage: '配送日期' }),
  创建日期: $t({ defaultMessage: '创建日期' }),
  预约日期: $t({ defaultMessage: '预约日期' }),
});

const fields = (tab: TabKey): FilterField<Filter>[] => [
  {
    key: tab,
    type: 'radio',
    label: $t({ defaultMessage: '日期类型' }),
    group: DATE_TYPES[tab].map((name, value) => ({ value, label: dateTypeNames()[name]! })),
  },
  {
    key: 'date',
    type: 'radio',
    label: $t({ defaultMessage: '调整日期' }),
    group: [
      { value: PRESET.today, label: $t({ defaultMessage: '今日' }) },
      { value: PRESET.tomorrow, label: $t({ defaultMessage: '明天' }) },
      { value: PRESET.yesterday, label: $t({ defaultMessage: '昨日' }) },
      { value: PRESET.threeDays, label: $t({ defaultMessage: '最近三天' }) },
      { value: PRESET.week, label: $t({ defaultMessage: '最近一周' }) },
      { value: PRESET.fifteenDays, label: $t({ defaultMessage: '最近十五天' }) },
    ],
  },
  {
    key: 'branch',
    type: 'select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ branch }) => ownBranchOption(branch),
    // The lists always show one store.
    after: ({ branch }) => (branch ? {} : { branch: usersBranch() }),
  },
];

type Card = ComponentProps<typeof DeliveryCard>;
interface Row extends Card {
  /** The order that gets an appointment, and the query that has found it. */
  waiting?: { order: OutWarehouseBookOrder; query: BookOrderQuery };
}

const waitingRow = (order: OutWarehouseBookOrder, query: BookOrderQuery): Row => ({
  waiting: { order, query },
  number: order.outWarehouseBookOrderFid,
  load: { ...order, itemQty: order.useQty },
  facts: [
    [[$t({ defaultMessage: '门店：' }), order.clientName]],
    [[$t({ defaultMessage: '出库单：' }), order.outOrderFid]],
  ],
});

const sharing = (): Partial<Record<string, Card['label']>> => ({
  随机拼车: { type: 'warning', text: $t({ defaultMessage: '随机拼车' }) },
  指定拼车: { type: 'process', text: $t({ defaultMessage: '指定拼车' }) },
});
const appointedRow = (appointment: DeliveryAppointment): Row => ({
  number: appointment.deliveryAppointmentOrderFid,
  label: sharing()[appointment.carpoolingType ?? ''],
  load: appointment,
  facts: [
    [[$t({ defaultMessage: '货运公司:' }), appointment.transportCompanyName]],
    [[$t({ defaultMessage: '预约日期:' }), appointment.appointTime?.slice(0, 10)]],
  ],
});

const loadedRow = (appointment: DeliveryAppointment): Row => ({
  number: appointment.deliveryAppointmentOrderFid,
  facts: [
    [[$t({ defaultMessage: '货运公司:' }), appointment.transportCompanyName]],
    [[$t({ defaultMessage: '车牌号:' }), appointment.carNo]],
    [
      [$t({ defaultMessage: '驾驶员:' }), appointment.driverName],
      [$t({ defaultMessage: '联系方式:' }), appointment.driverPhone],
    ],
    [
      [$t({ defaultMessage: '配送数量(件):' }), appointment.itemQty],
      [$t({ defaultMessage: '总体积(m³):' }), cubicMetres(appointment.itemVolume) || '-'],
    ],
    [[$t({ defaultMessage: '发车时间：' }), appointment.deliverTime]],
  ],
});

async function findRows({ keywords, filter, tab }: DocumentQuery<Filter>): Promise<Row[]> {
  const key = tab as TabKey;
  const query = {
    ...centreOfUser(),
    outClientNums: [filter.branch.value],
    ...timesOf(filter.date),
    dateType: DATE_TYPES[key][filter[key]]!,
  };
  if (key === 'waiting') {
    const waiting = { ...query, outOrderFid: keywords };
    return (await getOrdersToAppoint(waiting)).map((order) => waitingRow(order, waiting));
  }
  const hasCar = key === 'loaded';
  const appointments = await deliveryAppointmentOrderList({
    ...query,
    deliveryAppointmentOrderFid: keywords,
    existCar: hasCar,
    fetchCarTaskInfo: hasCar,
    stateCode: hasCar ? [] : [1, 3],
  });
  return appointments.map(hasCar ? loadedRow : appointedRow);
}

/** Shows the centre's deliveries to a store: without an appointment, with one, and with a truck. */
function Deliveries({ navigation }: ScreenProps) {
  const [tab, setTab] = useState<TabKey>('waiting');
  return (
    <DocumentList<Row, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单号查询' }) }}
      tabs={[
        { key: 'waiting', title: $t({ defaultMessage: '待预约' }) },
        { key: 'appointed', title: $t({ defaultMessage: '已预约' }) },
        { key: 'loaded', title: $t({ defaultMessage: '已派车' }) },
      ]}
      onTab={(key) => setTab(key as TabKey)}
      filter={{
        defaultValue: { waiting: 0, appointed: 0, loaded: 0, date: PRESET.threeDays, branch: usersBranch() },
        data: fields(tab),
      }}
      fetch={findRows}
      limit={WHOLE_LIST}
      keyExtractor={({ number }) => number}
      renderItem={({ waiting: _, ...card }) => <DeliveryCard {...card} />}
      selection={
        tab === 'waiting'
          ? {
              actions: (ticked) => [
                {
                  text: $t({ defaultMessage: '预约' }),
                  type: 'primary',
                  disabled: !ticked.length,
                  onPress: () => {
                    const chosen = ticked.flatMap(({ waiting }) => waiting ?? []);
                    const orders = chosen.map(({ order }) => order);
                    navigate('wms/delivery-reservation/add', { orders, waiting: chosen[0]?.query });
                  },
                },
              ],
            }
          : undefined
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/delivery-reservation/orders',
  component: Deliveries,
  options: { title: $t({ defaultMessage: '送货预约' }) },
});
