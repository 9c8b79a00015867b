import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import type { PayerCardRecord } from '#/services/fund/fundPaymentService';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The bank card of a payer for transfers. */
export interface PayerBankCard {
  bank_name: string;
  /** The payer's name at the bank. */
  pay_name: string;
  /** Digits only. */
  pay_bankcard_no: string;
}

/** The banks for transfers, by their names at the fund server. */
export const BANKS = [
  '工商银行',
  '农业银行',
  '招商银行',
  '民生银行',
  '光大银行',
  '中信银行',
  '兴业银行',
  '平安银行',
  '邮政储蓄银行',
  '北京银行',
  '中国建设银行',
];

/** Returns the first fault of a card. */
export function cardFault({ bank_name, pay_name, pay_bankcard_no }: PayerBankCard): string | undefined {
  if (!bank_name) return $t({ defaultMessage: '请选择银行名称' });
  if (!pay_name.trim()) return $t({ defaultMessage: '请填写付款方名称' });
  if (!pay_bankcard_no) return $t({ defaultMessage: '请填写付款方银行卡号' });
  return /^\d+$/.test(pay_bankcard_no)
    ? undefined
    : $t({ defaultMessage: '付款方银行卡号存在其他不是数字的字符，请检查后提交' });
}

export const noCard: PayerBankCard = { bank_name: '', pay_name: '', pay_bankcard_no: '' };

/** Returns the card stored with a payment. */
export const cardOf = ({ bank_name, certificate_name, bank_card_no }: PayerCardRecord): PayerBankCard => ({
  bank_name: bank_name ?? '',
  pay_name: certificate_name ?? '',
  pay_bankcard_no: (bank_card_no ?? '').replace(/\s/g, ''),
});

export const cardRecord = ({ bank_name, pay_name, pay_bankcard_no }: PayerBankCard): PayerCardRecord => ({
  bank_name,
  certificate_name: pay_name,
  bank_card_no: pay_bankcard_no,
});

const KEY = 'payment.card';
const hasSafe = Platform.OS !== 'web';

/** The card in browsers, which have no secure storage. It is lost when the page closes. */
let kept: string | null = null;

/** If the secure storage can't be read, the card has to be typed again. */
const read = async () => (hasSafe ? getItemAsync(KEY).catch(() => null) : kept);
const write = async (text: string) => {
  if (hasSafe) await setItemAsync(KEY, text);
  else kept = text;
};

export async function forgetPayerCard(): Promise<void> {
  kept = null;
  if (hasSafe) await deleteItemAsync(KEY);
}

const owner = () => getSession().login.draftsOwner;

export const rememberPayerCard = (card: PayerBankCard): Promise<void> =>
  write(JSON.stringify({ owner: owner(), card }));

/** Returns the card that this user has last confirmed. */
export async function recallPayerCard(): Promise<PayerBankCard | undefined> {
  const found = JSON.parse((await read()) ?? 'null') as { owner: string; card: PayerBankCard } | null;
  return found?.owner === owner() ? found.card : undefined;
}

/** Returns a text such as "**** 2222". The payer recognises the card by it, and its number stays hidden. */
export const lastDigits = (cardNumber = ''): string => {
  const digits = cardNumber.replace(/\s/g, '');
  return digits && `**** ${digits.slice(-4)}`;
};
