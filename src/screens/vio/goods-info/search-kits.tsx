import { GoodsView } from '#/components/goods/GoodsView';
import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Price } from '#/components/money/Price';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getItemDetailByBarCode, searchGoodsInfo } from '#/services/goods/goodsInfoService';
import { offeredTypes } from '#/services/goods/offeredTypes';
import { ownScope } from '#/services/goods/ownScope';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The type of the kit. */
  itemType?: number;
  onSelect?: (goods: GoodsInfoItem) => void;
}

/** The types of goods that a kit can't contain, by the type of the kit. */
const UNFIT: Record<number, string> = {
  4: '2,3,4,5,7,8,9,11',
  6: '2,3,4,5,7,8,11',
  8: '2,3,4,5,6,7,8,9,10,11',
};

/** Finds goods for a kit. A scan finds goods of every type. */
function KitGoods({ navigation, route }: ScreenProps<Params>) {
  const { itemType = 0, onSelect } = route.params ?? {};
  const choose = (goods: GoodsInfoItem) => {
    closeScreen(navigation, route);
    onSelect?.(goods);
  };
  const scan = (code: string) => {
    const found = getItemDetailByBarCode(code, { ...ownScope(), limit: undefined });
    return scanItem(found, choose, code, { multiple: true });
  };
  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<GoodsInfoItem>
        autoFocus
        noFetchWhenNoKeywords
        delay={300}
        note={UNFIT[itemType] && offeredTypes(UNFIT[itemType])}
        fetch={({ keywords, page, limit }) =>
          searchGoodsInfo(keywords, page, limit, { filterItemTypeQuery: UNFIT[itemType] })
        }
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => (
          <ListItem onPress={() => choose(item)}>
            <GoodsView
              {...item}
              itemSpec={item.itemSpec ?? ''}
              bordered={false}
              style={{ paddingHorizontal: 0, paddingVertical: 0 }}
              extra={[$t({ defaultMessage: '条码：{code}' }, { code: item.itemBarcode ?? '' })]}
            >
              <Price price={item.itemCostPrice} unit={item.itemUnit} authority="商品档案进货价格查看" />
            </GoodsView>
          </ListItem>
        )}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/search-kits',
  component: KitGoods,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
