import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { GoodsHead } from '#/documents/GoodsHead';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { searchGoodsInfo, wholeRecord } from '#/services/goods/goodsInfoService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The first search text. */
  name?: string;
  onChange?: (goods: GoodsInfoItem) => void;
}

/** Finds existing goods that are similar to the wanted ones. */
function SimilarGoods({ navigation, route }: ScreenProps<Params>) {
  const { name = '', onChange } = route.params ?? {};
  const choose = (goods: GoodsInfoItem) => {
    closeScreen(navigation, route);
    onChange?.(goods);
  };
  return (
    <Search<GoodsInfoItem>
      preSearch
      delay={500}
      defaultValue={name}
      placeholder={$t({ defaultMessage: '输入商品名称' })}
      fetch={({ keywords, page, limit }) => searchGoodsInfo(keywords, page, limit, wholeRecord)}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderItem={({ item }) => (
        <ListItem onPress={() => choose(item)}>
          <GoodsHead line={item} style={{ paddingHorizontal: 0, paddingVertical: 0 }} />
        </ListItem>
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/apply-goods/search',
  component: SimilarGoods,
  options: { title: $t({ defaultMessage: '相似商品选择' }) },
});
