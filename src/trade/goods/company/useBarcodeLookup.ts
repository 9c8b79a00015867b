import type { RefObject } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { $t } from '#/services/text/intl';
import type { BrandRecord, ProductEditorValues, ProductSettingParams } from '#/trade/goods/company/companyGoods';
import { mainSpecOf, withMainSpec } from '#/trade/goods/company/mainSpec';
import {
  type BarcodeProperty,
  checkIfProductBarCodeExist,
  getBrandOrCreateByName,
  getProductPropertyByBarCode,
} from '#/trade/goods/company/newGoodsInfoService';
import { withRegularPrice } from '#/trade/goods/company/specPrices';
import { isRegistered } from '#/trade/goods/standardGoods';

type Values = ProductEditorValues;

/** Returns the price in a text such as "18.8", or 0 for other texts. */
export const priceIn = ({ price }: BarcodeProperty): number => Number(price) || 0;

/** What the national register may know about company goods. */
interface RegisterData extends Pick<Values, 'item_brand' | 'item_name' | 'spec' | 'made_in'> {
  price?: number;
}

export const registerData = {
  read: (held: Values): RegisterData => ({
    item_brand: held.item_brand,
    item_name: held.item_name,
    spec: held.spec,
    made_in: held.made_in,
    price: mainSpecOf(held)?.item_grade_regular_price,
  }),
  follow: {
    price: (held: Values, price?: number) => withMainSpec(held, (main) => withRegularPrice(main, held, price)),
  },
};

const dataOf = (found: BarcodeProperty = {}, brand?: BrandRecord): RegisterData => ({
  item_brand: brand && [brand],
  item_name: found.goods_name,
  spec: found.spec,
  made_in: found.manu_address,
  price: priceIn(found),
});

/** Returns whether other goods have the barcode, and names them in a message. Also tells when the check has failed. */
async function isTaken(bar_code: string, item_num?: number): Promise<boolean> {
  try {
    const holders = await checkIfProductBarCodeExist({ bar_code, item_num });
    if (!holders.length) return false;
    const result = holders.join($t({ defaultMessage: '、' }));
    Modal.error($t({ defaultMessage: '已存在相同商品条码的商品【{result}】' }, { result }));
    return true;
  } catch (error) {
    tellFailure(error);
    return false;
  }
}

/**
 * Returns a function for typed barcodes. It warns if the barcode is taken, and looks up new goods in the national
 * register.
 */
export function useBarcodeLookup(
  latest: RefObject<Values>,
  { bar_unique_check }: Pick<ProductSettingParams, 'bar_unique_check'>,
  onFound: (found: RegisterData) => void,
): (bar_code: string) => void {
  const { run } = useRequest(
    async (bar_code: string) => {
      const { item_num } = latest.current;
      if (bar_unique_check && (await isTaken(bar_code, item_num || undefined))) return undefined;
      if (item_num || !isRegistered(bar_code)) return undefined;
      const found = await getProductPropertyByBarCode(bar_code);
      const brand = found?.trademark ? await getBrandOrCreateByName(found.trademark) : undefined;
      return { bar_code, found: dataOf(found, brand) };
    },
    {
      onSuccess: (answer) => {
        // The user may have scanned another barcode during the request.
        if (answer && latest.current.bar_code === answer.bar_code) onFound(answer.found);
      },
    },
  );
  return (bar_code) => {
    if (bar_code && (bar_unique_check || isRegistered(bar_code))) void run(bar_code);
  };
}
