import { Pressable } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { QueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { searchedStockText } from '#/trade/goods/search/stockText';

interface Props {
  goods: QueriedGoods;
  onPress: (goods: QueriedGoods) => void;
}

/** Shows a product with its barcode, stock and price. */
export function QueriedGoodsRow({ goods, onPress }: Props) {
  const maySeeStock = useMay('库存查询');
  return (
    <Pressable role="button" onPress={() => onPress(goods)}>
      <GoodsView
        itemName={goods.itemName}
        itemSpec={goods.itemSpec}
        posImageDTOS={goods.posImageDTOS}
        extra={[
          $t({ defaultMessage: '商品条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' }),
          maySeeStock && $t({ defaultMessage: '库存：{stock}' }, { stock: searchedStockText(goods) }),
        ]}
      >
        <Price price={goods.itemBranchSalePrice} unit={goods.itemUnit} />
      </GoodsView>
    </Pressable>
  );
}
