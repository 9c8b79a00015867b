import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { GoodsSelection } from '#/trade/till/goodsSelection';
import { priceText } from '#/trade/till/priceTexts';
import { RetailGoodsSearch } from '#/trade/till/RetailGoodsSearch';
import type { PricedGoods } from '#/trade/till/retailGoods';
import { useGoodsSelection } from '#/trade/till/useGoodsSelection';

export type Params = GoodsSelection;

/** Finds the same goods by words and scans. A press on chosen graded goods removes one grade. */
function CategoryGoodsSearch({ route }: ScreenProps<Params>) {
  const { branch } = route.params;
  const { chosen, latest, change, add } = useGoodsSelection(route.params);
  const toggle = async (item: PricedGoods) => {
    const first = latest.current.findIndex(({ itemNum }) => itemNum === item.itemNum);
    if (first >= 0) change(latest.current.filter((_, place) => place !== first));
    else await add(item);
  };

  return (
    <RetailGoodsSearch
      branch={branch}
      extraData={chosen}
      onTake={toggle}
      renderItem={(item, press) => {
        const count = chosen.filter(({ itemNum }) => itemNum === item.itemNum).length;
        return (
          <ChoiceRow multiple chosen={count > 0} onPress={press}>
            <Text size="h3" color="dark" fontWeight="bold">
              {item.itemName}
            </Text>
            <Text size="sm" color="grey">
              {$t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode ?? '' })}
            </Text>
            <Text size="sm" color="grey">
              {$t({ defaultMessage: '标准售价：¥{price}' }, { price: priceText(item.itemBranchSalePrice) })}
            </Text>
            {count > 1 && (
              <Text size="sm" color="primary">
                {$t({ defaultMessage: '已选{count}个分级' }, { count })}
              </Text>
            )}
          </ChoiceRow>
        );
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/retail/select-category-goods-search',
  component: CategoryGoodsSearch,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
