import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { GoodsList } from '#/components/goods/GoodsList';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useCategories } from '#/components/hooks/useCategories';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { LineCount } from '#/documents/LineCount';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GoodsSelection, isChosen } from '#/trade/till/goodsSelection';
import { priceText } from '#/trade/till/priceTexts';
import { type PricedGoods, retailGoods } from '#/trade/till/retailGoods';
import { useGoodsSelection } from '#/trade/till/useGoodsSelection';

export type Params = GoodsSelection;

/** Chooses many products by category. */
function CategoryGoodsPicker({ navigation, route }: ScreenProps<Params>) {
  const { branch } = route.params;
  const { chosen, latest, change, add } = useGoodsSelection(route.params);
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () =>
        navigate('common/retail/select-category-goods-search', { branch, goods: chosen, onChange: change }),
    },
  ]);

  const toggle = (item: PricedGoods) => {
    if (isChosen(latest.current, item)) change(latest.current.filter(({ itemNum }) => itemNum !== item.itemNum));
    else void add(item);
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
          <ChoiceRow multiple chosen={isChosen(chosen, item)} onPress={() => toggle(item)}>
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
        left={<LineCount count={chosen.length} />}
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
