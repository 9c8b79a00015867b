import { useState } from 'react';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { DeliverModal, logText } from '#/screens/zorvane/zorvane-mall-order/DeliverModal';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { noticeText } from '#/trade/mall/saleOrder/orderTexts';
import { awaitsWeighing, packageNos } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

interface Props {
  navigation: ScreenNavigation;
  order: ZorvaneSaleOrder;
}

/** Shows the parcels or the rider of an order, and whether the buyer was told to fetch it. */
export function OrderTracks({ navigation, order }: Props) {
  const [showsRider, setShowsRider] = useState(false);
  const { delivery_notice_record_dto: notice, delivery_logs } = order;
  return (
    <>
      {packageNos(order).map((number, index) => (
        <ListItem
          key={index}
          title={$t({ defaultMessage: '运单号{place}' }, { place: index + 1 })}
          extra={number}
          arrow
          onPress={() =>
            navigation.push('zorvane/zorvane-mall-order/express-package-detail', {
              saleOrderDetail: order,
              express_no: number,
            })
          }
        />
      ))}
      {order.pick_type === 'DELIVERY' && (
        <>
          <ListItem
            title={$t({ defaultMessage: '配送进度' })}
            extra={logText(delivery_logs?.at(-1))}
            arrow
            onPress={() => setShowsRider(true)}
          />
          <DeliverModal
            order={order}
            visible={showsRider}
            cancel={() => setShowsRider(false)}
            isWeightDiffOrder={awaitsWeighing(order)}
          />
        </>
      )}
      {notice && (
        <ListItem
          title={$t({ defaultMessage: '提货通知' })}
          extra={noticeText(notice)}
          arrow
          onPress={() => showNotice(notice)}
        />
      )}
    </>
  );
}

type Notice = NonNullable<ZorvaneSaleOrder['delivery_notice_record_dto']>;

const showNotice = ({ notice_time = '', operator = '' }: Notice): void =>
  Modal.alert(
    $t({ defaultMessage: '通知记录' }),
    [
      $t({ defaultMessage: '通知时间：{time}' }, { time: notice_time }),
      $t({ defaultMessage: '操作人：{operator}' }, { operator }),
    ].join('\n'),
  );
