import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { asksText } from '#/trade/mall/asksText';
import { pickUpSaleOrderItem } from '#/trade/mall/saleOrder/handOver';
import {
  awaitsWeighing,
  isForExpress,
  isForPickUp,
  isForRider,
  isGathering,
  isRefunded,
  isToWeigh,
  isYetToFetch,
  type LineAtHand,
  lineAt,
  mayHandOver,
} from '#/trade/mall/saleOrder/saleOrder';
import { asks, bringsHere, disputeChecks, isOurParcel } from '#/trade/mall/saleOrder/saleOrderChecks';

/** Hands over one line. */
export const pickUpLine = (): Step<LineAtHand> => ({
  text: $t({ defaultMessage: '提货' }),
  isOffered: (now) => {
    const line = lineAt(now);
    return (
      !!line &&
      isYetToFetch(line) &&
      !line.weight_diff_flag &&
      !isGathering(now.order) &&
      now.order.process_literal_map?.DeliveryState === '未自提' &&
      mayHandOver()
    );
  },
  checks: [
    ...disputeChecks,
    bringsHere,
    asks(
      () => $t({ defaultMessage: '提货' }),
      () => $t({ defaultMessage: '请确认是否提货?' }),
    ),
  ],
  act: ({ order, line }) => pickUpSaleOrderItem({ order_id: order.id, detail_num: line }),
});

/** Sends one line in a parcel of its own. */
export const shipLine = (): Step<LineAtHand> => ({
  text: $t({ defaultMessage: '发货' }),
  isOffered: (now) => {
    const line = lineAt(now);
    return !!line && !isRefunded(line) && !line.param?.express_id && isForExpress(now.order) && mayHandOver();
  },
  checks: [isOurParcel],
  act: (now) =>
    navigate('zorvane/zorvane-mall-order/ship-order', {
      saleOrderDetail: now.order,
      pick_type: 'EXPRESS',
      initExpress: { express_type: 'express' },
      item: lineAt(now),
    }),
  after() {},
});

/** Stores the typed weight of a line. Nothing is sent before the order is settled. */
export const weighLine = (keep: (weight: number) => void): Step<LineAtHand> => ({
  text: $t({ defaultMessage: '修改重量（kg）' }),
  isOffered: (now) => {
    const line = lineAt(now);
    return !!line && isToWeigh(line) && awaitsWeighing(now.order) && (isForPickUp(now.order) || isForRider(now.order));
  },
  checks: [
    asksText(
      () => $t({ defaultMessage: '修改重量（kg）' }),
      (now) => ({
        defaultValue: String(now.weights[now.line] ?? lineAt(now)?.weight ?? ''),
        placeholder: $t({ defaultMessage: '请输入商品重量' }),
        keyboardType: 'numeric',
        refuse: (typed) => (/^\d*\.?\d+$/.test(typed) ? undefined : $t({ defaultMessage: '请输入商品重量' })),
      }),
    ),
  ],
  act: ({ answer }) => keep(Number(answer)),
  after() {},
});
