import { Search } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { type GoodsAtPromotionPrice, promotedName } from '#/screens/report/promotion-report/promotions';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

export interface Params {
  /** The current choice. */
  item?: GoodsAtPromotionPrice;
  goods: readonly GoodsAtPromotionPrice[];
}

/** Finds the goods of a promotion by name. A tap chooses one. */
function PromotedGoodsSearch({
  navigation,
  route,
}: ScreenProps<Params & { onPress: (goods: GoodsAtPromotionPrice) => void }>) {
  const { item: chosen, goods, onPress } = route.params;
  return (
    <Search
      delay={0}
      preFetch
      limit={goods.length + 1}
      fetch={async () => goods}
      filter={(item, keywords) => mentions(keywords, promotedName(item), item.itemName)}
      keyExtractor={({ policyPromotionDetailNum }) => String(policyPromotionDetailNum)}
      renderItem={({ item }) => (
        <ChoiceRow
          chosen={item.itemNum === chosen?.itemNum}
          onPress={() => {
            closeScreen(navigation, route);
            onPress(item);
          }}
        >
          {promotedName(item)}
        </ChoiceRow>
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/promotion-report/search',
  component: PromotedGoodsSearch,
  options: { title: $t({ defaultMessage: '选择单品' }) },
});
