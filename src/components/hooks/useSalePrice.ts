import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { getBranchSalePrice } from '#/services/commonService/goods';

/** What the goods sell for at the user's branch; the last known price stays when it can't be read. */
export function useSalePrice(itemNum: number | undefined, initialValue: number | string = '--'): number | string {
  const [price, setPrice] = useState(initialValue);
  useAsyncEffect(
    async (token) => {
      if (!itemNum) return;
      const sale = await getBranchSalePrice(itemNum).catch(() => undefined);
      if (sale && !token.cancelled) setPrice(sale.itemSalePrice);
    },
    [itemNum],
  );
  return price;
}
