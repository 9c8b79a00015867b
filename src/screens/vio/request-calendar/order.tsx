import dayjs from 'dayjs';
import { useState } from 'react';
import { OrderItem } from '#/components/goods/OrderItem';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { confirmKnowing } from '#/documents/auditQuestion';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { orderTerms } from '#/documents/OrderTerms';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { weekday } from '#/services/dates/weekday';
import { isSameRecord } from '#/services/documents/changes';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type CalendarOrder,
  calendarCount,
  calendarRequisition,
  putCalendarLine,
} from '#/trade/requisition/calendarOrder';
import type { Cart } from '#/trade/requisition/cart';
import { readRequestGoods } from '#/trade/requisition/goodsQuery';
import { REQUEST_RIGHTS } from '#/trade/requisition/newRequisition';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import {
  getGoodsItemSummary,
  getRequestOrderItem,
  temperatures,
  type WeatherDay,
} from '#/trade/requisition/requestCalendarService';
import { REQUESTED_FIELDS, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { requestLineKey, requestPrice, useCart } from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { showOutcome } from '#/trade/requisition/requisitionOutcome';

export interface Params {
  /** Names branch and cycle, so that a notice opens the order of another cycle on a new screen. */
  id?: string;
  data: CalendarOrder;
  /** The weather on the day of arrival. */
  weather?: WeatherDay;
}

/** Returns the data for the detail of a product: its figures, its record and its daily sales. */
async function readGoods(line: RequestOrderLine, order: Cart) {
  const { itemNum } = line;
  const { branchNum, outBranchNum } = order;
  const [sales, goods, figures] = await Promise.all([
    getGoodsItemSummary({
      branchNums: String(branchNum),
      start: dayjs().subtract(6, 'day').format('YYYYMMDD'),
      end: dayjs().format('YYYYMMDD'),
      itemNums: String(itemNum),
      bizday: 'VISIBLE',
    }).catch(() => []),
    readRequestGoods(itemNum, order, { requestBatchId: undefined }),
    getRequestOrderItem({ branchNum, centerBranchNum: outBranchNum, itemNum }),
  ]);
  const headings = [$t({ defaultMessage: '销售走势' }), $t({ defaultMessage: '销售数量' })];
  return { item: { ...line, ...figures }, goods, source: [headings, ...sales] };
}

/** Shows the centre's suggested order for a cycle, which the branch can change and submit. */
function SuggestedOrder({ route }: ScreenProps<Params>) {
  const { data, weather } = route.params;
  const [requisition] = useState(() => calendarRequisition(data));
  const cart = useCart(requisition);
  const [suggested] = useState(cart.details);
  const letGo = useKeepChanges(!isSameRecord(cart.details, suggested));
  const lines = cart.details;
  const mayOrder = may('要货单制单');
  const { run: open } = useRequest((line: RequestOrderLine) => readGoods(line, requisition.get()), {
    onSuccess: (found) => navigate('vio/request-calendar/detail', found),
  });
  const submit = useDocumentSubmit(requisitionKind, requisition, ({ reply, doc, how: { audit } }) => {
    letGo();
    showOutcome({ reply, cart: doc, audit, show: (result) => navigate('vio/request-calendar/result', result) });
  });
  const askToSubmit = async () => {
    const title = $t({ defaultMessage: '提交要货单' });
    const booked = { lines, fields: REQUESTED_FIELDS, seesMoney: may(requestPrice(cart)) };
    if (await confirmKnowing($t({ defaultMessage: '请确认是否提交?' }), booked, { title }))
      void submit({ audit: may('要货单审核'), isAsked: true });
  };
  const change = (line: RequestOrderLine, wanted: number, how: AmountChange) => {
    const allowed = calendarCount(requisition.get(), line, wanted, how);
    if (typeof allowed === 'string') return Modal.error(allowed);
    if (allowed.notice) Modal.error(allowed.notice);
    if (allowed.count !== line.count) putCalendarLine(requisition, { ...line, count: allowed.count });
  };

  return (
    <DocumentScreen
      lines={lines}
      keyExtractor={requestLineKey}
      empty={$t({ defaultMessage: '没有订货商品' })}
      renderLine={(line) => (
        <OrderItem
          itemName={line.itemName}
          itemUseQty={line.count}
          itemUsePrice={line.itemUsePrice}
          itemUseUnit={line.itemUseUnit}
          posImageDTOS={line.posImageDTOS}
          extra={[
            $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' }),
            orderTerms({ multiple: line.dcmRequestMultiple, least: line.requestLowerLimit }),
          ]}
          priceAuthority={requestPrice(cart)}
          editable={mayOrder}
          disabled
          enableMemo={false}
          radix={line.dcmRequestMultiple || 1}
          onPress={() => void open(line)}
          onChangeUseQty={(wanted, how) => change(line, wanted, how)}
        />
      )}
      head={
        <InfoCard
          facts={[
            [$t({ defaultMessage: '订货日：' }), dayjs(data.requestDate).format('YYYY-MM-DD')],
            !!data.deadTime && [
              $t({ defaultMessage: '截止时间：' }),
              <Text key="deadline" size="h3" color="error">
                {dayjs(data.deadTime).format('HH:mm')}
              </Text>,
            ],
            [
              $t({ defaultMessage: '到货日' }),
              `${dayjs(data.transferDate).format('YYYY-MM-DD')} ${weekday(data.transferDate)}`,
            ],
            weather && [weather.day_weather, temperatures(weather)],
          ]}
        />
      }
      footer={
        <RequestFooter
          order={cart}
          actions={[
            may(REQUEST_RIGHTS) && {
              text: $t({ defaultMessage: '提交' }),
              type: 'primary',
              disabled: !lines.length,
              onPress: () => void askToSubmit(),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-calendar/order',
  component: SuggestedOrder,
  options: ({ route }) => ({ title: route.params.data.name }),
});
