import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { AccountHead } from '#/screens/fund/accounts/AccountHead';
import { BigAmountRow, CardNotice, CardSlot } from '#/screens/fund/accounts/RechargeCard';
import type { FundAccount, HuifuCard } from '#/services/fund/fundAccountService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  applyForTransfers,
  type BoundCards,
  findRechargeCards,
  missingMerchant,
  unbindCardOnce,
} from '#/trade/fund/rechargeCard';

export interface Params {
  order: FundAccount;
  /** The merchant at 汇付, and its user. */
  merchant_no?: string;
  user_id?: string;
  refresh?: boolean;
}

/** Shows the bank cards that can recharge an account at 汇付, two at most. */
function RechargeCards({ navigation, route }: ScreenProps<Params>) {
  // Screens that return here only pass the account, so the first parameters are kept.
  const [{ order, merchant_no = '', user_id = '' }] = useState(route.params);
  const last = useRef<BoundCards>({ status: {}, cards: [] });
  const known = useLoad(
    async () => {
      if (merchant_no && user_id) last.current = await findRechargeCards(merchant_no, user_id, last.current.cards);
      return last.current;
    },
    [merchant_no, user_id],
    { onError: tellFailure },
  );
  useReturn(navigation, known.reload);

  const { run: apply } = useRequest(
    async () => {
      if (!user_id) throw new Error($t({ defaultMessage: '缺少入参user_id' }));
      await applyForTransfers(user_id);
    },
    { onSuccess: () => void known.reload() },
  );
  const { run: unbind } = useRequest(unbindCardOnce, {
    onSuccess: () => {
      Toast.success($t({ defaultMessage: '解绑成功' }), 2);
      void known.reload();
    },
  });
  const refuse = (text: string) => void Modal.error(text);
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
        <CardNotice />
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
  slots: { paddingTop: whitespace },
});

export const StackScreen = defineScreen({
  name: 'fund/accounts/recharge',
  component: RechargeCards,
  options: { title: $t({ defaultMessage: '充值银行卡' }) },
});
