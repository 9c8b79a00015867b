import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { type FormGroup, picked } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { ListItem } from '#/components/list/ListItem';
import { pickOption, pickOptions } from '#/components/picker/pickers';
import { whitespace } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { leaveWhen } from '#/trade/mall/saleOrder/leaveWhen';
import { isSent, type Shipment, shipByExpress, shipByRider, weightOf } from '#/trade/mall/saleOrder/shipment';
import {
  type DeliveryOption,
  deliveryPrecreate,
  findDeliveryChannel,
  findExpressCompany,
} from '#/trade/mall/saleOrder/shipping';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  saleOrderDetail: ZorvaneSaleOrder;
  /** "EXPRESS" sends by express, anything else by rider. */
  pick_type?: string;
  initExpress?: Partial<Pick<Shipment, 'express_type' | 'company_name'>>;
  /** The line that is sent alone. */
  item?: ZorvaneSaleOrderDetail;
}

const LONGEST_NUMBER = 32;

type Edit = (update: (now: Shipment) => Shipment) => void;

/** The rows for the numbers of the parcels. A line that is sent alone may have several. */
const waybills = ({ numbers, line }: Shipment, edit: Edit): FormGroup<Shipment>[] => {
  const change = (update: (known: readonly string[]) => readonly string[]) =>
    edit((now) => ({ ...now, numbers: update(now.numbers) }));
  const isLast = (place: number) => line !== undefined && place === numbers.length - 1;
  return numbers.map((number, place) => ({
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '物流单号' }),
        required: true,
        placeholder: $t({ defaultMessage: '输入物流单号' }),
        maxLength: LONGEST_NUMBER,
        scan: true,
        value: number,
        follow: (now, typed) => ({ numbers: now.numbers.map((each, at) => (at === place ? typed : each)) }),
      },
    ],
    below: (place > 0 || isLast(place)) && (
      <View style={styles.below}>
        {place > 0 && (
          <Button size="xs" type="ghost" onPress={() => change((known) => known.filter((_, at) => at !== place))}>
            {$t({ defaultMessage: '删除' })}
          </Button>
        )}
        {isLast(place) && (
          <Button size="xs" type="primary" onPress={() => change((known) => [...known, ''])}>
            {$t({ defaultMessage: '添加物流单号' })}
          </Button>
        )}
      </View>
    ),
  }));
};

const expressRows = (shipment: Shipment, edit: Edit): FormGroup<Shipment>[] => {
  const { express_type, company_name } = shipment;
  const isParcel = express_type === 'express';
  return [
    {
      rows: [
        {
          type: 'options',
          title: $t({ defaultMessage: '配送方式' }),
          field: 'express_type',
          options: [
            { value: 'express', label: $t({ defaultMessage: '快递发货' }) },
            { value: 'none', label: $t({ defaultMessage: '无需物流' }) },
          ],
        },
        isParcel && {
          type: 'choice',
          title: $t({ defaultMessage: '物流公司' }),
          required: true,
          text: company_name,
          placeholder: $t({ defaultMessage: '请选择物流公司' }),
          open: () =>
            picked(
              pickOption<string>({
                title: $t({ defaultMessage: '选择物流公司' }),
                value: company_name ? { value: company_name, label: company_name } : undefined,
                fetch: findExpressCompany,
              }),
              (_, { value }) => ({ company_name: value }),
            ),
        },
      ],
    },
    ...(isParcel ? waybills(shipment, edit) : []),
  ];
};

const riderRows = ({ order, channel, fee }: Shipment): FormGroup<Shipment>[] => [
  {
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '配送方式' }),
        text: channel?.delivery_name,
        placeholder: $t({ defaultMessage: '默认' }),
        open: () =>
          picked(
            pickOptions<string>({
              title: $t({ defaultMessage: '选择配送方式' }),
              value: channel && [channel],
              multiple: false,
              fetch: () => findDeliveryChannel(order.id),
            }),
            (now, [chosen]) => ({
              // The mall may list its own choice as a channel without an id.
              channel: chosen?.value ? (chosen as DeliveryOption) : undefined,
              fee: chosen?.value === now.channel?.delivery_id ? now.fee : undefined,
            }),
          ),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '重量kg' }),
        field: 'weight',
        precision: 2,
        emptyAs: 'nothing',
      },
      fee !== undefined && !!channel && shownRow($t({ defaultMessage: '预估运费(元)' }), twoDecimals(fee)),
    ],
  },
];

/** Sends an order, or one of its lines. */
function ShipOrder(screen: ScreenProps<Params>) {
  const { saleOrderDetail: order, pick_type, initExpress, item } = screen.route.params;
  const [shipment, setShipment] = useState<Shipment>(() => ({
    order,
    line: item?.detail_num,
    numbers: [''],
    weight: weightOf(order),
    ...initExpress,
  }));
  const byExpress = pick_type === 'EXPRESS';
  const groups = byExpress ? expressRows(shipment, setShipment) : riderRows(shipment);

  const take = useSteps(() => void leaveWhen(screen, (now) => isSent(shipment, now)));
  const ship = byExpress ? shipByExpress() : shipByRider();
  const { run: estimate } = useRequest(deliveryPrecreate, {
    onSuccess: (fee = 0) => setShipment((now) => ({ ...now, fee })),
  });
  const { channel, weight = 0 } = shipment;
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ListItem title={$t({ defaultMessage: '配送门店' })} extra={order.branch_name} />
        <FormFields draft={shipment} onChange={setShipment} groups={groups} />
        {!byExpress && channel?.support && (
          <View style={styles.below}>
            <Button
              size="xs"
              type="primary"
              onPress={() => void estimate({ order_id: order.id, delivery_id: channel.delivery_id, weight })}
            >
              {$t({ defaultMessage: '查询运费' })}
            </Button>
          </View>
        )}
      </ScrollView>
      <ConfirmFooter onPress={() => void take(ship, shipment)}>{ship.text}</ConfirmFooter>
    </Form>
  );
}

const styles = StyleSheet.create({
  below: { flexDirection: 'row', justifyContent: 'flex-end', gap: whitespace, padding: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/ship-order',
  component: ShipOrder,
  options: { title: $t({ defaultMessage: '请选择发货方式' }) },
});
