import dayjs from 'dayjs';
import { bearsCode } from '#/services/goods/barcode';
import type { GoodsRecord } from '#/services/goods/records';
import { checkBarCode, isScaleLabel } from '#/services/goods/scaleLabel';
import { serverNow } from '#/services/http/serverClock';
import { difference, product, quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { isGraded } from '#/trade/goods/pickGrade';
import {
  destructBarCode,
  discountBarcode,
  isScaleCode,
  priceBarcode,
  roundToCents,
  type ScaleBarcodeSettings,
} from '#/trade/till/discountLabel/scaleBarcode';
import { asGrade } from '#/trade/till/grades';
import { rateText } from '#/trade/till/rateText';

/** A barcode with a new price, or one with a part of the regular price. */
type LabelMode = 'PRICE' | 'DISCOUNT';

/** The data of one label. */
export interface LabelForm {
  item?: GoodsRecord;
  mode: LabelMode;
  barCode: string;
  /** The weight of weighed goods. */
  itemQty: number;
  itemMoney: number;
  itemOriginalMoney: number;
  /** Whether the money is agreed, so that another weight doesn't change it. */
  isAgreed?: boolean;
  /** In percent of the regular money, if it was typed or scanned. */
  discount?: number;
  /** The last digit of a scanned barcode. */
  tail?: string;
  printNums: number;
}

export const noLabel: LabelForm = {
  mode: 'DISCOUNT',
  barCode: '',
  itemQty: 0,
  itemMoney: 0,
  itemOriginalMoney: 0,
  printNums: 1,
};

/** Returns the form for a scanned product. Barcodes of scales contain the money and the weight. */
export function scannedLabel(
  found: GoodsRecord,
  barCode: string,
  settings: ScaleBarcodeSettings,
  printNums: number,
): LabelForm {
  const sought = checkBarCode(barCode, settings.preBarcode);
  const grade = isGraded(found)
    ? found.posItemGrades?.find(({ itemGradeBarcode }) => bearsCode(itemGradeBarcode, sought))
    : undefined;
  const item = asGrade(found, grade);
  const price = item.itemBranchSalePrice ?? 0;
  if (isScaleLabel(barCode, settings.preBarcode)) {
    const read = destructBarCode(barCode, settings, price);
    if (!read) throw new Error($t({ defaultMessage: '条码格式不正确' }));
    return {
      item,
      mode: 'PRICE',
      barCode,
      itemQty: read.quantity,
      itemMoney: read.money,
      itemOriginalMoney: read.originalMoney,
      isAgreed: read.discount === undefined,
      discount: read.discount,
      tail: read.tail,
      printNums,
    };
  }
  return {
    item,
    mode: item.itemWeightFlag && isScaleCode(barCode, settings) ? 'PRICE' : 'DISCOUNT',
    barCode,
    itemQty: 0,
    itemMoney: 0,
    itemOriginalMoney: price,
    printNums,
  };
}

const charged = (originalMoney: number, discount = 100): number =>
  roundToCents(quotient(product(originalMoney, discount), 100));

/** Returns the other fields after a typed rate. A typed price stays when the weight changes, and has no rate. */
export const followRate = ({ itemOriginalMoney }: LabelForm, discount: number): Partial<LabelForm> => ({
  discount,
  isAgreed: false,
  itemMoney: charged(itemOriginalMoney, discount),
});
export function followQuantity(
  { item, discount, itemMoney, isAgreed }: LabelForm,
  itemQty: number,
): Partial<LabelForm> {
  const itemOriginalMoney = roundToCents(product(item?.itemBranchSalePrice ?? 0, itemQty));
  return { itemQty, itemOriginalMoney, itemMoney: isAgreed ? itemMoney : charged(itemOriginalMoney, discount) };
}
export const followMoney = ({ itemOriginalMoney }: LabelForm, itemMoney: number): Partial<LabelForm> => ({
  itemMoney,
  isAgreed: itemMoney > 0 && itemMoney !== itemOriginalMoney,
  discount: undefined,
});

interface Limits {
  /** The lowest part of the price that the user may charge, as a fraction of 1; 0 means no limit. */
  userMaxDiscountRate?: number;
}

/** Returns whether the price is below the lowest rate, in percent. Goods without a regular price pass. */
function isTooCheap({ mode, item, itemQty, itemMoney, discount = 100 }: LabelForm, leastRate: number): boolean {
  if (mode === 'DISCOUNT') return discount < leastRate;
  const regular = roundToCents(product(item?.itemBranchSalePrice ?? 0, itemQty));
  return itemMoney < charged(regular, leastRate);
}

/** Returns the first reason why the label can't be printed. */
export function labelProblem(form: LabelForm, { userMaxDiscountRate = 0 }: Limits): string | undefined {
  const { item, mode, itemQty, itemMoney, discount = 100 } = form;
  if (!item) return $t({ defaultMessage: '请先扫描商品' });
  if (discount > 100) return $t({ defaultMessage: '折扣率不能超过100%' });
  if (isTooCheap(form, product(userMaxDiscountRate, 100)))
    return [
      $t({ defaultMessage: '不允许超过最大折扣率{rate}' }, { rate: userMaxDiscountRate }),
      $t({ defaultMessage: '最低{rate}' }, { rate: rateText(userMaxDiscountRate) }),
    ].join('\n');
  if (mode === 'DISCOUNT') return form.discount ? undefined : $t({ defaultMessage: '请输入大于0的折扣率' });
  if (itemQty <= 0) return $t({ defaultMessage: '数量不可以为0' });
  // At a price of 0 tills would give the goods away.
  if (itemMoney <= 0) return $t({ defaultMessage: '请输入大于0的金额' });
  const price = roundToCents(quotient(itemMoney, itemQty));
  const { itemMaxPrice: max, itemMinPrice: min } = item;
  if (max && price > max) return $t({ defaultMessage: '单价{price}元，不允许高于最高售价{max}元' }, { price, max });
  if (min && price < min) return $t({ defaultMessage: '单价{price}元，不允许低于最低售价{min}元' }, { price, min });
  return undefined;
}

/** Returns the barcode of the label. */
export function barcodeOf(form: LabelForm, settings: ScaleBarcodeSettings): string {
  const {
    item,
    mode,
    barCode,
    itemMoney,
    itemQty,
    discount = 100,
    tail = String(Math.floor(Math.random() * 10)),
  } = form;
  // Tills identify weighed goods by their scale code, which may be one of several barcodes.
  return mode === 'PRICE'
    ? priceBarcode({ code: barCode, money: itemMoney, quantity: itemQty, tail }, settings)
    : discountBarcode({ itemBarcode: item?.itemBarcode ?? '', discount, tail }, settings);
}

/** Returns the values for the fields of a template. */
export function labelRecord(
  { item, itemQty, itemMoney, itemOriginalMoney }: LabelForm,
  itemBarcode: string,
  { precisionOfMoney }: ScaleBarcodeSettings,
  branchName: string,
) {
  // Leaves out an unknown price, as 0 would mean that the goods are free.
  const inDecimals = (value: number, decimals: number) =>
    value ? round(value, decimals, 'halfUp').toFixed(decimals) : '';
  const price = inDecimals(item?.itemBranchSalePrice ?? 0, 2);
  const amount = (value: number) => inDecimals(value, precisionOfMoney);
  const part = itemOriginalMoney ? quotient(itemMoney, itemOriginalMoney) : undefined;
  return {
    ...item,
    // For graded goods, templates print the number of the grade.
    itemNum: item?.itemGradeNum || item?.itemNum,
    itemQty,
    itemBranchSalePrice: price,
    itemRegularPrice: price,
    itemMoney: amount(itemMoney),
    itemOriginalMoney: amount(itemOriginalMoney),
    save: part === undefined ? '' : `${round(product(difference(1, part), 100), 2, 'halfUp').toFixed(2)}%`,
    discount: part === undefined ? '' : `${round(product(part, 10), 1, 'halfUp')}折`,
    itemBarcode,
    branchName,
    createTime: dayjs(serverNow()).format('YYYY-MM-DD HH:mm:ss'),
  };
}
