import { ScrollView } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { scaleSize } from '#/components/theme/sizeScale';
import { InfoCard } from '#/documents/InfoCard';
import { money, toYuan } from '#/services/fund/money';
import type { SettlementStatus } from '#/services/fund/trelixPayLogService';
import { $t } from '#/services/text/intl';

/** Shows the progress of a day's settlement. */
export function showSettlement(entries: readonly SettlementStatus[]): void {
  if (!entries.length) return void Modal.error($t({ defaultMessage: '暂无数据～' }));
  Modal.alert(
    $t({ defaultMessage: '清算状态' }),
    <ScrollView style={{ maxHeight: scaleSize(600) }}>
      {entries.map((entry, place) => (
        <InfoCard
          key={place}
          facts={[
            [$t({ defaultMessage: '通道名' }), entry.channel_name],
            [$t({ defaultMessage: '结算通道' }), entry.settlement_channel_name],
            [$t({ defaultMessage: '商户号' }), entry.merchant_no],
            [$t({ defaultMessage: '结算状态' }), [entry.status, entry.status_desc].join('｜')],
            [$t({ defaultMessage: '结算金额(元)' }), money(toYuan(entry.settle_amount))],
          ]}
        />
      ))}
    </ScrollView>,
    [{ text: $t({ defaultMessage: '确定' }) }],
  );
}
