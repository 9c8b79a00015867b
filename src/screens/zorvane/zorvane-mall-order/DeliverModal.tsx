import { ScrollView, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useLoad } from '#/components/hooks/useLoad';
import { ModalView } from '#/components/overlay/ModalView';
import { TrackSteps } from '#/components/page/TrackSteps';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h1, primary_color, whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { getriderposinfoServer } from '#/trade/mall/saleOrder/shipping';
import type { ZorvaneDeliveryLog, ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

const processes = (): Record<string, string | undefined> => ({
  UNDONE: $t({ defaultMessage: '未配送' }),
  CALLING: $t({ defaultMessage: '呼叫中' }),
  CALLED: $t({ defaultMessage: '已呼叫' }),
  RECEIVED: $t({ defaultMessage: '已接单' }),
  SENT: $t({ defaultMessage: '已送出' }),
  SUCCEED: $t({ defaultMessage: '配送成功' }),
  FAILED: $t({ defaultMessage: '取消配送' }),
});
/** Returns the text for the state of a delivery. */
export const logText = ({ show_msg, process = 'UNDONE' }: ZorvaneDeliveryLog = {}): string =>
  show_msg || (processes()[process] ?? '');

/** Since this time the mall stores who has called the rider. */
const KNOWS_CALLER = '2023-08-04 00:00:00';

function notesOf({ process, start = '', manual, deliverer, reason }: ZorvaneDeliveryLog): string[] {
  const caller = manual ? $t({ defaultMessage: '商家手动呼叫' }) : $t({ defaultMessage: '自动呼叫' });
  return [
    process === 'CALLED' && start > KNOWS_CALLER ? caller : '',
    deliverer?.name ? $t({ defaultMessage: '配送员姓名：{name}' }, { name: deliverer.name }) : '',
    deliverer?.phone ? $t({ defaultMessage: '配送员电话：{phone}' }, { phone: deliverer.phone }) : '',
    start,
    reason ?? '',
  ].filter(Boolean);
}

interface Props {
  order: ZorvaneSaleOrder;
  visible: boolean;
  cancel: () => void;
  /** The goods must still be weighed. */
  isWeightDiffOrder: boolean;
}

/** Shows the progress of the rider. */
export function DeliverModal({ order, visible, cancel, isWeightDiffOrder }: Props) {
  const logs = order.delivery_logs ?? [];
  return (
    <ModalView
      visible={visible}
      onClose={cancel}
      transparent
      aria-label={$t({ defaultMessage: '配送进度' })}
      style={styles.place}
    >
      <View style={styles.box}>
        <View style={styles.head}>
          <Text size="h1" color="#fff" style={styles.shrinks}>
            #{order.print_id} {logText(logs.at(-1))}
          </Text>
          <PressArea aria-label={$t({ defaultMessage: '关闭' })} onPress={cancel}>
            <Icon name="close" size={font_size_h1} color="#fff" />
          </PressArea>
        </View>
        <View style={styles.body}>
          {isWeightDiffOrder && (
            <Text size="h4" color="error">
              {$t({ defaultMessage: '多退少补完成后可发起配送或自动呼叫骑手' })}
            </Text>
          )}
          {visible && <Rider order={order.id} />}
          <ScrollView style={styles.steps}>
            <TrackSteps steps={logs.map((log) => ({ title: logText(log), notes: notesOf(log) }))} />
          </ScrollView>
        </View>
      </View>
    </ModalView>
  );
}

/** Shows the place of the rider, read each time the dialog opens. Draws nothing after a failure. */
function Rider({ order }: { order: string }) {
  const { data, error, isLoading } = useLoad(async () => ({ rider: await getriderposinfoServer(order) }), [order]);
  if (isLoading)
    return (
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '请稍等' })}
      </Text>
    );
  if (error || !data) return null;
  const { rider_name, rider_phone } = data.rider ?? {};
  return rider_name ? (
    <Text size="h3" color="dark" tel={rider_phone}>
      {$t({ defaultMessage: '骑手：{name}({phone})' }, { name: rider_name, phone: rider_phone ?? '' })}
    </Text>
  ) : (
    <Text size="h1" color="primary">
      {$t({ defaultMessage: '骑手：未指派' })}
    </Text>
  );
}

const styles = StyleSheet.create({
  place: { justifyContent: 'center', alignItems: 'center' },
  box: { width: scaleSize(620), borderRadius: scaleSize(16), overflow: 'hidden', backgroundColor: '#fff' },
  head: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    padding: whitespace,
    backgroundColor: primary_color,
  },
  body: { gap: whitespace, padding: whitespace },
  steps: { maxHeight: scaleSize(600) },
  shrinks: { flexShrink: 1 },
});
