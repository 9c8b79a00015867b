import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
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
import { AccountHead } from '#/screens/fund/accounts/AccountHead';
import {
  type FundAccount,
  type HuifuBigAmountStatus,
  type HuifuCard,
  openBankBigAmt,
} from '#/services/fund/fundAccountService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { CARD_RECHARGE_GUIDE_URL } from '#/services/platform/buildConfig';
import { openAddress } from '#/services/platform/openAddress';
import { $t } from '#/services/text/intl';
import {
  applyState,
  type BoundCards,
  bankName,
  cardStates,
  cardTypes,
  findRechargeCards,
  missingMerchant,
  unbindCardOnce,
} from '#/trade/fund/rechargeCard';
import { lastDigits } from '#/trade/payment/payerCard';

export interface Params {
  order: FundAccount;
  /** The merchant at 汇付, and its user. */
  merchant_no?: string;
  user_id?: string;
  refresh?: boolean;
}

function Notice() {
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

/** Whether large amounts may be transferred, and the way to apply for it. */
function BigAmountRow({ status, onApply }: { status: HuifuBigAmountStatus; onApply: () => void }) {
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

/** A place for a card. */
function CardSlot({ place, card, onBind, onUnbind }: SlotProps) {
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

/** The bank cards from which an account at 汇付 can be recharged: two at most. */
function RechargeCards({ navigation, route }: ScreenProps<Params>) {
  // Whoever comes back here tells the account alone.
  const [{ order, merchant_no = '', user_id = '' }] = useState(route.params);
  const known = useLoad(
    async (): Promise<BoundCards> =>
      merchant_no && user_id ? findRechargeCards(merchant_no, user_id) : { status: {}, cards: [] },
    [merchant_no, user_id],
    { onError: tellFailure },
  );
  useReturn(navigation, known.reload);

  const { run: apply } = useRequest(
    async () => {
      if (!user_id) throw new Error($t({ defaultMessage: '缺少入参user_id' }));
      await openBankBigAmt(user_id);
    },
    { onSuccess: () => void known.reload() },
  );
  const { run: unbind } = useRequest(unbindCardOnce, {
    onSuccess: () => {
      Toast.success($t({ defaultMessage: '解绑成功' }), 2);
      void known.reload();
    },
  });
  const refuse = (text: string) => void Modal.error($t({ defaultMessage: '提示' }), text);
  const bind = () => {
    if (!merchant_no) return refuse(missingMerchant());
    if (known.data?.status.apply_status === 'Y')
      return navigation.navigate('fund/accounts/bind', { order, merchant_no });
    refuse($t({ defaultMessage: '大额转账业务暂未开通成功，无法绑卡，请先开通大额转账业务' }));
  };
  const askToUnbind = async (card: HuifuCard) => {
    if (!merchant_no) return refuse(missingMerchant());
    if (card.status === 'P') return refuse($t({ defaultMessage: '审核中状态无法解绑' }));
    const question = $t({ defaultMessage: '解绑后将无法使用该银行卡进行充值' });
    if (await confirm(question, { title: $t({ defaultMessage: '是否确认解绑？' }) }))
      void unbind({ card_no: card.card_no, huifu_id: merchant_no });
  };

  return (
    <Page>
      <ScrollView>
        <AccountHead account={order} />
        <Notice />
        <Loaded from={known}>
          {({ status, cards }) => (
            <>
              <BigAmountRow status={status} onApply={() => void apply()} />
              <View style={styles.slots}>
                {[0, 1].map((place) => (
                  <CardSlot
                    key={place}
                    place={place + 1}
                    card={cards[place]}
                    onBind={bind}
                    onUnbind={(card) => void askToUnbind(card)}
                  />
                ))}
              </View>
            </>
          )}
        </Loaded>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: whitespace_lg, paddingBottom: whitespace, gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  slots: { paddingTop: whitespace },
  slot: { marginBottom: whitespace },
  ends: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  end: { flexDirection: 'row', justifyContent: 'flex-end' },
});

export const StackScreen = defineScreen({
  name: 'fund/accounts/recharge',
  component: RechargeCards,
  options: { title: $t({ defaultMessage: '充值银行卡' }) },
});
