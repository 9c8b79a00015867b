import { GOODS_DIGITS } from '#/services/goods/scaleLabel';
import { product, quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** Settings by which tills read barcodes of scales and discount barcodes. */
export interface ScaleBarcodeSettings {
  /** With 2 a short label contains the weight, otherwise the money. */
  chooseBarType: number;
  lengthOfMoney: number;
  lengthOfWeight: number;
  /** Numbers of decimals. */
  precisionOfMoney: number;
  precisionOfWeight: number;
  /** The prefix of all scale barcodes. */
  preBarcode: string;
  /** The prefix of all discount barcodes. */
  discountPrefix: string;
}

/** Reads the settings from a record of the back office, which may hold numbers as texts. */
export function scaleSettingsIn(record: Record<string, unknown> = {}): ScaleBarcodeSettings {
  const number = (key: string) => Number(record[key]) || 0;
  const text = (key: string) => String(record[key] ?? '').trim();
  return {
    chooseBarType: number('choose_bar_type'),
    lengthOfMoney: number('length_of_money'),
    lengthOfWeight: number('length_of_weight'),
    precisionOfMoney: number('precision_of_money'),
    precisionOfWeight: number('precision_of_weight'),
    preBarcode: text('prefix_of_weight_item'),
    discountPrefix: text('change_price_code_identifier'),
  };
}

const SHORT = 13;

/** Returns whether the code identifies a weighed product, without a weight or price. */
export const isScaleCode = (code: string, { preBarcode }: ScaleBarcodeSettings): boolean =>
  code.length === GOODS_DIGITS && code.startsWith(preBarcode);

/** Rounds to cents, as scales and tills do. */
export const roundToCents = (money: number): number => round(money, 2, 'halfUp');

interface WeighedGoods {
  money: number;
  quantity: number;
  /** The money at the regular price. */
  originalMoney: number;
  /** In percent of the regular money. */
  discount?: number;
  tail: string;
}

/** Reads a scale barcode. Returns nothing when its end doesn't match the settings. */
export function destructBarCode(
  code: string,
  settings: ScaleBarcodeSettings,
  unitPrice: number,
): WeighedGoods | undefined {
  const { chooseBarType, lengthOfMoney, lengthOfWeight, precisionOfMoney, precisionOfWeight } = settings;
  const isShort = code.length === SHORT;
  const moneyDigits = isShort && chooseBarType === 2 ? 0 : lengthOfMoney;
  const weightDigits = isShort && chooseBarType !== 2 ? 0 : lengthOfWeight;
  const [, first = '', second = '', tail = ''] =
    new RegExp(`(\\d{${moneyDigits}})(\\d{${weightDigits}})(\\d)$`).exec(code) ?? [];
  if (!tail || !(first || second)) return undefined;

  const read = (digits: string, decimals: number) => quotient(Number(digits), 10 ** decimals);
  const weight = second ? read(second, precisionOfWeight) : undefined;
  const money = roundToCents(first ? read(first, precisionOfMoney) : product(weight ?? 0, unitPrice));
  const quantity = weight ?? (unitPrice ? quotient(money, unitPrice) : 0);
  const originalMoney = first && second ? roundToCents(product(unitPrice, quantity)) : money;
  return {
    money,
    quantity,
    originalMoney,
    discount: originalMoney ? product(quotient(money, originalMoney), 100) : undefined,
    tail,
  };
}

function digitsOf(value: number, length: number, decimals: number): string {
  const digits = String(Math.round(round(product(value, 10 ** decimals), 0, 'halfUp')));
  if (digits.length > length) throw new Error($t({ defaultMessage: '金额或数量超出条码的位数' }));
  return digits.padStart(length, '0');
}

/** Returns a barcode with a new price for weighed goods. Tills read it like one of a scale. */
export const priceBarcode = (
  { code, money, quantity, tail }: { code: string; money: number; quantity: number; tail: string },
  { lengthOfMoney, lengthOfWeight, precisionOfMoney, precisionOfWeight }: ScaleBarcodeSettings,
): string =>
  code.slice(0, GOODS_DIGITS) +
  digitsOf(money, lengthOfMoney, precisionOfMoney) +
  digitsOf(quantity, lengthOfWeight, precisionOfWeight) +
  tail;

/** Returns a barcode that sells a product at a part of its price, in whole percent. */
export const discountBarcode = (
  { itemBarcode, discount, tail }: { itemBarcode: string; discount: number; tail: string },
  { discountPrefix }: ScaleBarcodeSettings,
): string => `${discountPrefix}00${String(Math.round(discount)).padStart(2, '0')}${itemBarcode}${tail}`;
