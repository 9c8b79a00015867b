import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { GoodsList } from '#/components/goods/GoodsList';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useCategories } from '#/components/hooks/useCategories';
import { useLatest } from '#/components/hooks/useLatest';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { messageOf } from '#/services/http/reply';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { priceText } from '#/trade/till/costSide';
import { type ChosenGoods, entriesOf, type GoodsSelection, isChosen } from '#/trade/till/goodsSelection';
import { type PricedGoods, retailGoods } from '#/trade/till/retailGoods';

export type Params = GoodsSelection;

/** Chooses many products by category. The opener has the choice at every moment, however the screen is left. */
function CategoryGoodsPicker({ navigation, route }: ScreenProps<Params>) {
  const { branch, goods, onChange } = route.params;
  const [chosen, setChosen] = useState(goods);
  const latest = useLatest(chosen);
  const change = (next: ChosenGoods[]) => {
    setChosen(next);
    onChange(next);
  };
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () =>
        navigate('common/retail/select-category-goods-search', { branch, goods: chosen, onChange: change }),
    },
  ]);

  const toggle = async (item: PricedGoods) => {
    if (isChosen(latest.current, item)) return change(latest.current.filter(({ itemNum }) => itemNum !== item.itemNum));
    const entries = await entriesOf(item, branch);
    change([...latest.current.filter(({ itemNum }) => itemNum !== item.itemNum), ...entries]);
  };

  return (
    <Page>
      <GoodsList<PricedGoods>
        categories={useCategories()}
        noItemWrapper
        renews={false}
        extraData={chosen}
        fetch={({ activeCategory, page, limit }) => retailGoods.getItems(activeCategory, page, limit, { ...branch })}
        renderItem={({ item }) => (
          <ChoiceRow
            multiple
            chosen={isChosen(chosen, item)}
            onPress={() => void toggle(item).catch((error) => Modal.error(messageOf(error)))}
          >
            <GoodsItem
              size="md"
              itemName={item.itemName}
              posImageDTOS={item.posImageDTOS}
              itemSpec={
                <Text size="sm" color="grey">
                  {$t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode ?? '' })}
                </Text>
              }
            >
              <Text size="h3" color="warning">
                ¥{priceText(item.itemBranchSalePrice)}
              </Text>
            </GoodsItem>
          </ChoiceRow>
        )}
      />
      <ActionFooter
        count={chosen.length}
        actions={[
          { text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: () => closeScreen(navigation, route) },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/retail/select-category-goods',
  component: CategoryGoodsPicker,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
