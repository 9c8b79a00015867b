import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Card } from '#/components/page/Card';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import {
  font_color_grey,
  font_size_h3,
  whitespace,
  whitespace_lg,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import type { HuifuBigAmountStatus, HuifuCard } from '#/services/fund/fundAccountService';
import { CARD_RECHARGE_GUIDE_URL } from '#/services/platform/buildConfig';
import { openAddress } from '#/services/platform/openAddress';
import { $t } from '#/services/text/intl';
import { applyState, bankName, cardStates, cardTypes } from '#/trade/fund/rechargeCard';
import { lastDigits } from '#/trade/payment/payerCard';

/** Shows the conditions for binding a card. */
export function CardNotice() {
  const lines = [
    $t({ defaultMessage: '1.绑卡须先开通大额转账业务，汇付侧人工审核，预计审核时间2小时' }),
    $t({ defaultMessage: '2.最多绑定两张银行卡' }),
    $t({ defaultMessage: '3.绑定的银行卡须是汇付资金账户的同名账户银行卡' }),
  ];
  return (
    <View style={styles.notice}>
      {[$t({ defaultMessage: '注意事项：' }), ...lines].map((line) => (
        <Text key={line} size="h4" color="grey">
          {line}
        </Text>
      ))}
      <Text size="h4" color="grey">
        4.
        <Text
          role="link"
          size="h4"
          color="primary"
          onPress={() => void openAddress(CARD_RECHARGE_GUIDE_URL).catch(tellFailure)}
        >
          {$t({ defaultMessage: '充值银行卡转账充值操作指引' })}
        </Text>
      </Text>
    </View>
  );
}

/** Shows whether large amounts can be transferred, and the application for it. */
export function BigAmountRow({ status, onApply }: { status: HuifuBigAmountStatus; onApply: () => void }) {
  const { apply_status: code, apply_reason: reason } = status;
  const isRefused = code === 'N' || code === 'F';
  return (
    <ListItem
      title={$t({ defaultMessage: '大额转账业务开通状态' })}
      extra={
        <View style={styles.row}>
          {isRefused && reason && (
            <Text
              role="button"
              aria-label={$t({ defaultMessage: '原因' })}
              onPress={() => Modal.alert($t({ defaultMessage: '提示' }), reason)}
            >
              <Icon name="tip" size={font_size_h3} color={font_color_grey} />
            </Text>
          )}
          <Text size="h3" color={code === 'P' ? 'dark' : 'grey'}>
            {applyState(code)}
          </Text>
          {code !== 'Y' && code !== 'P' && (
            <>
              <Text size="h3" color="light">
                ｜
              </Text>
              <Text role="link" size="h3" color="primary" onPress={onApply}>
                {$t({ defaultMessage: '申请开通' })}
              </Text>
            </>
          )}
        </View>
      }
    />
  );
}

interface SlotProps {
  place: number;
  card?: HuifuCard;
  onBind: () => void;
  onUnbind: (card: HuifuCard) => void;
}

/** Shows a bound card, or the button that binds one. */
export function CardSlot({ place, card, onBind, onUnbind }: SlotProps) {
  const title = $t({ defaultMessage: '充值银行卡{place}' }, { place });
  if (!card)
    return (
      <Card header={title} style={styles.slot}>
        <View style={styles.ends}>
          <Text size="h3" color="light">
            {$t({ defaultMessage: '未绑定' })}
          </Text>
          <Button size="xs" type="primary" onPress={onBind}>
            {$t({ defaultMessage: '绑卡' })}
          </Button>
        </View>
      </Card>
    );
  return (
    <InfoCard
      title={title}
      facts={[
        [$t({ defaultMessage: '卡类型' }), cardTypes()[card.card_type]],
        [$t({ defaultMessage: '银行名称' }), bankName(card.bank_code)],
        [$t({ defaultMessage: '银行账户名' }), card.card_name],
        [$t({ defaultMessage: '银行卡号' }), lastDigits(card.card_no)],
        [
          $t({ defaultMessage: '绑定状态' }),
          <Text key="" size="h3" color={card.status === 'N' ? 'primary' : 'error'}>
            {cardStates()[card.status ?? '']}
          </Text>,
        ],
      ]}
      footer={
        <View style={styles.end}>
          <Button size="xs" type="ghost" onPress={() => onUnbind(card)}>
            {$t({ defaultMessage: '解绑' })}
          </Button>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: whitespace_lg, paddingBottom: whitespace, gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  slot: { marginBottom: whitespace },
  ends: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  end: { flexDirection: 'row', justifyContent: 'flex-end' },
});
