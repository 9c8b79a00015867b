import dayjs from 'dayjs';
import type { Attempt } from '#/services/documents/orderFields';
import { bearsCode } from '#/services/goods/barcode';
import type { GoodsRecord } from '#/services/goods/records';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import { isGraded } from '#/trade/goods/pickGrade';
import { asGrade } from '#/trade/till/grades';
import type { BarcodeEntry, BarcodeOffer } from '#/trade/till/promotionBarcode/promotionBarcodeService';

/** The form for new barcodes: one for a product, or one for each product of a category. */
export interface BarcodeForm {
  mode: 'ITEM' | 'CATEGORY';
  goods?: Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemGradeNum' | 'itemBranchSalePrice' | 'itemUnit'>;
  category?: { categoryCode: string; categoryName: string };
  type: BarcodeOffer;
  discountRate?: number;
  onePriceAmount?: number;
  onePriceMoney?: number;
  /** "YYYY-MM-DD HH:mm" */
  dateFrom: string;
  dateTo: string;
  memo: string;
  /** The barcodes of the last save, joined by ",". */
  barcodes?: string;
  attempt?: Attempt;
}

const LONGEST_DAYS = 30;
export const MOST_BARCODES = 100;
const MOST_COPIES = 50;

/** Returns the first problem of the form. */
export function barcodeProblem(form: BarcodeForm): string | undefined {
  const { mode, goods, category, type, discountRate, dateFrom, dateTo, onePriceAmount, onePriceMoney } = form;
  if (mode === 'ITEM' && !goods) return $t({ defaultMessage: '请先扫码或手动输入商品条码' });
  if (mode === 'CATEGORY' && !category) return $t({ defaultMessage: '请选择商品类别' });
  if (type === 'DISCOUNT' && !((discountRate ?? 0) > 0)) return $t({ defaultMessage: '请填写折扣率' });
  if (dateFrom > dateTo) return $t({ defaultMessage: '开始时间不可以大于结束时间' });
  // The end may have passed while the form was open, and tills would refuse the labels.
  if (dayjs(dateTo).isBefore(serverNow(), 'minute')) return $t({ defaultMessage: '活动结束时间必须晚于当前时间' });
  if (dayjs(dateTo).diff(dayjs(dateFrom), 'day') > LONGEST_DAYS) return $t({ defaultMessage: '促销时间不能超过30天' });
  if (type !== 'ONE_PRICE') return undefined;
  if (!((onePriceAmount ?? 0) > 0)) return $t({ defaultMessage: '请填写正确的一口价数量/重量' });
  return (onePriceMoney ?? 0) > 0 ? undefined : $t({ defaultMessage: '请填写正确的一口价金额' });
}

/** Returns the entries to save. Graded goods of a category get a barcode for each grade. */
export function barcodeEntries(form: BarcodeForm, ofCategory: readonly GoodsRecord[] = []): BarcodeEntry[] {
  const { mode, goods, type, discountRate, onePriceAmount, onePriceMoney, dateFrom, dateTo, memo } = form;
  const offer =
    type === 'DISCOUNT'
      ? { discount_rate: discountRate }
      : { one_price_amount: onePriceAmount, one_price_money: onePriceMoney };
  const entryOf = (item_num: number, item_grade_num?: number): BarcodeEntry => ({
    date_from: `${dateFrom}:00`,
    date_to: `${dateTo}:59`,
    policy_type: type,
    ...offer,
    memo,
    pos_variant_num: { item_num, item_grade_num },
  });
  if (mode === 'ITEM') return goods ? [entryOf(goods.itemNum, goods.itemGradeNum)] : [];
  return ofCategory.flatMap((item) => {
    const grades = isGraded(item) ? (item.posItemGrades ?? []) : [];
    return grades.length
      ? grades.map((grade) => entryOf(grade.itemNum ?? item.itemNum, grade.itemGradeNum))
      : entryOf(item.itemNum);
  });
}

/** Returns why no barcodes can be created for a category. */
export function entriesProblem({ length }: readonly BarcodeEntry[]): string | undefined {
  if (!length) return $t({ defaultMessage: '该类别下的商品为空，无法打印' });
  return length > MOST_BARCODES ? $t({ defaultMessage: '该类别下的商品超过100个，无法打印' }) : undefined;
}

/** Returns why this number of labels can't be printed. */
export function copiesProblem(copies: number, mode: BarcodeForm['mode']): string | undefined {
  if (mode === 'CATEGORY' && copies > 1)
    return $t({ defaultMessage: '按类别打印时单次不能超过1张，类别下每个商品各打印一张' });
  if (copies > MOST_COPIES) return $t({ defaultMessage: '每次最多打印50张' });
  return copies < 1 ? $t({ defaultMessage: '请输入打印张数' }) : undefined;
}

/** Returns the grade with the scanned barcode, or the product itself. */
export const goodsOfBarcode = (goods: GoodsRecord, code: string): GoodsRecord =>
  asGrade(
    goods,
    goods.posItemGrades?.find(({ itemGradeBarcode }) => bearsCode(itemGradeBarcode, code)),
  );
