import { useRef } from 'react';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GradedGoods, pickGrade } from '#/trade/goods/pickGrade';
import { Figures } from '#/trade/till/Figures';
import { priceText, purchasePriceText, transferPriceText } from '#/trade/till/priceTexts';
import { RetailGoodsSearch } from '#/trade/till/RetailGoodsSearch';
import type { PricedGoods, WorkingBranch } from '#/trade/till/retailGoods';

export interface Params {
  /** The branch whose prices are shown. */
  branch: WorkingBranch;
  onPress: (goods: PricedGoods, grade?: GradedGoods<PricedGoods>['grade']) => void;
}

/** Picks one product, and its grade if it has any. */
function PromotionGoodsPicker({ navigation, route }: ScreenProps<Params>) {
  const { branch, onPress } = route.params;
  const hasPicked = useRef(false);
  const take = async (found: PricedGoods, code?: string) => {
    const picked = await pickGrade(found, { branchNum: branch.branchNum, code });
    if (!picked || hasPicked.current) return;
    hasPicked.current = true;
    closeScreen(navigation, route);
    onPress(picked.goods, picked.grade);
  };
  return (
    <RetailGoodsSearch
      branch={branch}
      onTake={take}
      renderItem={(goods, press) => (
        <ListItem onPress={press}>
          <Text size="h3" color="dark" fontWeight="bold">
            {goods.itemName}
          </Text>
          <Figures
            of={[
              [$t({ defaultMessage: '标准售价' }), priceText(goods.itemBranchSalePrice)],
              [$t({ defaultMessage: '配送价' }), transferPriceText(goods.itemTransferPrice)],
              [$t({ defaultMessage: '进货价' }), purchasePriceText(goods.itemLatestInPrice || goods.itemCostPrice)],
            ]}
          />
        </ListItem>
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/retail/select-promotion-goods',
  component: PromotionGoodsPicker,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
