import { generateItemCode } from '#/services/goods/goodsInfoService';
import { generateBarCode } from '#/services/goods/goodsService';
import type { Setting } from '#/services/session/setting';
import type { GoodsDraft, GradeLine } from '#/trade/goods/record/goodsDraft';
import { freeCode } from '#/trade/goods/record/gradeLines';

type Codes = Pick<GoodsDraft, 'itemCode' | 'itemBarcode'>;

/**
 * Returns the next free code and barcode of a category, if the account set generates them. Failed requests leave them
 * out.
 */
export async function proposeCodes(
  itemCategoryCode: string,
  present: string,
  { autoCode, autoBarCode }: Pick<Setting, 'autoCode' | 'autoBarCode'>,
): Promise<Partial<Codes>> {
  const codes: Partial<Codes> = {};
  try {
    if (autoCode) codes.itemCode = await generateItemCode(itemCategoryCode);
    if (autoBarCode)
      codes.itemBarcode = await generateBarCode({ itemCategoryCode, itemCode: codes.itemCode ?? present });
  } catch (error) {
    console.warn(error);
  }
  return codes;
}

/** Returns the proposed codes for fields that the user hasn't changed since the request. */
export const untouched = (codes: Partial<Codes>, asked: Codes, held: Codes): Partial<Codes> => ({
  ...(codes.itemCode !== undefined && held.itemCode === asked.itemCode && { itemCode: codes.itemCode }),
  ...(codes.itemBarcode !== undefined && held.itemBarcode === asked.itemBarcode && { itemBarcode: codes.itemBarcode }),
});

/** Returns a code and barcode for a new grade that neither the goods nor the other grades have. */
export async function proposeGradeCodes(
  { itemCategoryCode, itemCode: ownCode, itemBarcode: ownBarcode }: GoodsDraft,
  grades: readonly GradeLine[],
): Promise<Pick<GradeLine, 'itemGradeCode' | 'itemGradeBarcode'>> {
  if (!itemCategoryCode) return { itemGradeCode: '' };
  try {
    const next = await generateItemCode(itemCategoryCode);
    const itemCode = freeCode(next, [ownCode, ...grades.map(({ itemGradeCode }) => itemGradeCode)]);
    const barcode = await generateBarCode({ itemCode, itemCategoryCode });
    const taken = [ownBarcode, ...grades.map(({ itemGradeBarcode }) => itemGradeBarcode)];
    return { itemGradeCode: itemCode, itemGradeBarcode: freeCode(barcode, taken) };
  } catch (error) {
    console.warn(error);
    return { itemGradeCode: '' };
  }
}
