import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { picked } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { useRequest } from '#/components/hooks/useRequest';
import { pickBank } from '#/components/picker/pickers';
import { AccountHead } from '#/screens/fund/accounts/AccountHead';
import type { FundAccount } from '#/services/fund/fundAccountService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  bankName,
  bindCardOnce,
  cardRefusal,
  cardTypes,
  type NewRechargeCard,
  SUPPORTED_BIND_BANKS,
} from '#/trade/fund/rechargeCard';

export interface Params {
  order: FundAccount;
  /** The merchant at 汇付. */
  merchant_no?: string;
}

const emptyCard: NewRechargeCard = { card_type: '', bank_code: '', card_name: '', card_no: '', mobile_no: '' };
/** Leaves out blanks around the texts. Those within a holder's name stay. */
const trimmed = (card: NewRechargeCard): NewRechargeCard => ({
  ...card,
  card_name: card.card_name.trim(),
  card_no: card.card_no.trim(),
  mobile_no: card.mobile_no.trim(),
});

/** Binds a card that can recharge the account. */
function BindCard({ route }: ScreenProps<Params>) {
  const { order, merchant_no = '' } = route.params;
  const [card, setCard] = useState(emptyCard);
  const { run: bind } = useRequest(
    async () => {
      const typed = trimmed(card);
      const refusal = cardRefusal(typed, merchant_no);
      if (refusal) throw new Error(refusal);
      await bindCardOnce({ ...typed, huifu_id: merchant_no });
    },
    {
      onSuccess: () =>
        navigate('common/result', {
          type: 'success',
          title: $t({ defaultMessage: '绑定成功' }),
          actions: [
            {
              text: $t({ defaultMessage: '返回' }),
              onPress: (navigation: ScreenNavigation) =>
                navigation.navigate('fund/accounts/recharge', { order, merchant_no, refresh: true }),
            },
          ],
        }),
    },
  );
  const chooseBank = () =>
    pickBank({
      value: card.bank_code,
      condition: (banks) => banks.filter(({ label }) => SUPPORTED_BIND_BANKS.includes(label)),
    });

  return (
    <FormPage
      head={<AccountHead account={order} />}
      draft={card}
      onChange={setCard}
      groups={[
        {
          rows: [
            shownRow($t({ defaultMessage: '汇付商户号' }), merchant_no),
            {
              type: 'options',
              title: $t({ defaultMessage: '卡类型' }),
              field: 'card_type',
              options: Object.entries(cardTypes()).map(([value, label]) => ({ value, label })),
            },
            {
              type: 'choice',
              title: $t({ defaultMessage: '银行名称' }),
              text: bankName(card.bank_code),
              placeholder: $t({ defaultMessage: '请选择已支持的银行' }),
              open: () => picked(chooseBank(), (_, bank_code) => ({ bank_code })),
            },
            {
              type: 'text',
              title: $t({ defaultMessage: '银行账户名' }),
              field: 'card_name',
              placeholder: $t({ defaultMessage: '请输入银行账户名' }),
            },
            {
              type: 'text',
              title: $t({ defaultMessage: '银行卡号' }),
              field: 'card_no',
              placeholder: $t({ defaultMessage: '请输入银行卡号' }),
              keyboard: 'numeric',
            },
            {
              type: 'text',
              title: $t({ defaultMessage: '手机号' }),
              field: 'mobile_no',
              placeholder: $t({ defaultMessage: '请输入手机号' }),
              keyboard: 'numeric',
            },
          ],
        },
      ]}
    >
      <ConfirmFooter onPress={() => void bind()}>{$t({ defaultMessage: '绑定' })}</ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts/bind',
  component: BindCard,
  options: { title: $t({ defaultMessage: '充值银行卡' }) },
});
