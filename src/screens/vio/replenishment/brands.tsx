import { Search } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { type Brand, getBrands } from '#/services/goods/goodsService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

export interface Params {
  onChange?: (brand: Brand) => void;
}

/** Chooses one brand. */
function Brands({ navigation, route }: ScreenProps<Params>) {
  const choose = (brand: Brand) => {
    route.params?.onChange?.(brand);
    closeScreen(navigation, route);
  };
  return (
    <Search<Brand>
      preFetch
      limit={Number.MAX_SAFE_INTEGER}
      placeholder={$t({ defaultMessage: '输入品牌名称' })}
      fetch={() => getBrands()}
      filter={({ posItemBrandName }, keywords) => mentions(keywords, posItemBrandName)}
      delay={100}
      keyExtractor={({ posItemBrandCode }) => posItemBrandCode}
      renderItem={({ item }) => (
        <ChoiceRow chosen={false} onPress={() => choose(item)}>
          {item.posItemBrandName}
        </ChoiceRow>
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/brands',
  component: Brands,
  options: { title: $t({ defaultMessage: '选择品牌' }) },
});
