import { afterLook, isListed, once } from '#/documents/takeOnce';
import { BANK_CODE_MAP } from '#/services/fund/banks';
import {
  bindCard,
  type HuifuBigAmountStatus,
  type HuifuCard,
  openBankBigAmt,
  queryOneStatus,
  queyBindCard,
  unBindCard,
} from '#/services/fund/fundAccountService';
import { $t } from '#/services/text/intl';

/** The cards from which an account at 汇付 is recharged by bank transfer. */

/** The kind of a card's owner. */
export const cardTypes = (): Record<string, string> => ({
  0: $t({ defaultMessage: '对公' }),
  1: $t({ defaultMessage: '对私' }),
});

export const cardStates = (): Record<string, string> => ({
  N: $t({ defaultMessage: '成功' }),
  P: $t({ defaultMessage: '审核中' }),
  C: $t({ defaultMessage: '已失效' }),
});

export const bankName = (code: string): string | undefined => BANK_CODE_MAP.find(({ value }) => value === code)?.label;

/** The banks whose cards can be bound. */
export const SUPPORTED_BIND_BANKS = [
  '中国工商银行',
  '中国农业银行',
  '招商银行',
  '中国民生银行',
  '中国光大银行',
  '中信银行',
  '兴业银行',
  '平安银行',
  '中国邮政储蓄银行',
  '北京银行',
  '中国建设银行',
];

export interface NewRechargeCard {
  card_type: string;
  bank_code: string;
  card_name: string;
  card_no: string;
  mobile_no: string;
}

export const missingMerchant = (): string => $t({ defaultMessage: '缺少入参merchant_no' });

/** Returns the first missing field. */
export function cardRefusal(card: NewRechargeCard, merchant_no: string): string | undefined {
  if (!merchant_no) return missingMerchant();
  if (!card.card_type) return $t({ defaultMessage: '请选择卡类型' });
  if (!card.bank_code) return $t({ defaultMessage: '请选择已支持的银行' });
  if (!card.card_name) return $t({ defaultMessage: '请输入银行账户名' });
  if (!card.card_no) return $t({ defaultMessage: '请输入银行卡号' });
  return card.mobile_no ? undefined : $t({ defaultMessage: '请输入手机号' });
}

type CardName = Pick<HuifuCard, 'card_no'> & { huifu_id: string };
const cardsOf = async ({ huifu_id }: CardName): Promise<HuifuCard[]> => (await queyBindCard(huifu_id))?.card_list ?? [];

export const bindCardOnce = afterLook({
  name: 'rechargeCard',
  call: (card: NewRechargeCard & { huifu_id: string }) =>
    bindCard({ ...card, card_type: card.card_type as HuifuCard['card_type'] }),
  look: isListed(cardsOf, 'card_no'),
});
export const unbindCardOnce = once(unBindCard, async (card: CardName) =>
  (await cardsOf(card)).every(({ card_no }) => card_no !== card.card_no),
);

/** Applies for transfers of large amounts, which the channel has to approve. */
export const applyForTransfers = afterLook({
  name: 'largeTransfers',
  call: openBankBigAmt,
  look: async (user_id: string) => ['P', 'Y'].includes((await queryOneStatus(user_id))?.apply_status ?? ''),
});

export interface BoundCards {
  status: HuifuBigAmountStatus;
  cards: HuifuCard[];
}

/** Reads the cards. Before large transfers are approved the channel returns none, and the cards of `before` stay. */
export async function findRechargeCards(
  merchant_no: string,
  user_id: string,
  before: HuifuCard[] = [],
): Promise<BoundCards> {
  const status = (await queryOneStatus(user_id)) ?? {};
  const cards = status.apply_status === 'Y' ? await cardsOf({ huifu_id: merchant_no, card_no: '' }) : before;
  return { status, cards };
}

const applyStates = (): Record<string, string> => ({
  Y: $t({ defaultMessage: '审核通过', description: 'state' }),
  P: $t({ defaultMessage: '审核中' }),
  N: $t({ defaultMessage: '审核拒绝' }),
  F: $t({ defaultMessage: '系统处理失败' }),
  C: $t({ defaultMessage: '撤回' }),
});
export const applyState = (code = ''): string => applyStates()[code] ?? $t({ defaultMessage: '未申请' });
