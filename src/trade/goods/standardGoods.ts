import { useRequest } from '#/components/hooks/useRequest';
import { getStandardGoods, type StandardGoods } from '#/services/goods/goodsService';

/** Barcodes of the country's own register, with or without the zero that scanners put in front. */
export const isRegistered = (code: string): boolean =>
  (code.length === 13 || code.length === 14) && /^(69|069\d)/.test(code);

/**
 * Looks a barcode up in the register, and hands over what that says about the goods. Other codes do nothing. Another code
 * may be in its place by then: `asked` tells.
 */
export function useStandardGoods(onFound: (goods: StandardGoods, asked: string) => void): (code: string) => void {
  const { run } = useRequest(async (asked: string) => ({ asked, found: await getStandardGoods(asked) }), {
    onSuccess: ({ asked, found }) => found?.itemBarcode && onFound(found, asked),
  });
  return (code) => isRegistered(code) && void run(code);
}
