import { useRequest } from '#/components/hooks/useRequest';
import { getStandardGoods, type StandardGoods } from '#/services/goods/goodsService';

/** Returns whether the barcode belongs to the national register. Scanners may add a leading zero. */
export const isRegistered = (code: string): boolean =>
  (code.length === 13 || code.length === 14) && /^(69|069\d)/.test(code);

/**
 * Returns a function that looks up a barcode in the national register and calls `onFound` with the result, which has
 * only the barcode if the register doesn't know it. Other codes are ignored. `asked` is the barcode of the request, as
 * the field may have changed since.
 */
export function useStandardGoods(onFound: (goods: StandardGoods, asked: string) => void): (code: string) => void {
  const { run } = useRequest(async (asked: string) => ({ asked, found: await getStandardGoods(asked) }), {
    onSuccess: ({ asked, found }) => onFound(found?.itemBarcode ? found : { itemBarcode: asked }, asked),
  });
  return (code) => isRegistered(code) && void run(code);
}
