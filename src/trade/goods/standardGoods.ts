import { getStandardGoods, type StandardGoods } from '#/services/commonService/goods';

/** Barcodes of the country's own register, with or without the zero that scanners put in front. */
export const isRegistered = (code: string): boolean =>
  (code.length === 13 || code.length === 14) && /^(69|069\d)/.test(code);

/** What the register says about a barcode; nothing where it has none. */
export async function findStandardGoods(code: string): Promise<StandardGoods | undefined> {
  const found = isRegistered(code) ? await getStandardGoods(code) : undefined;
  return found?.itemBarcode ? found : undefined;
}
