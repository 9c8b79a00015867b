import { useRef } from 'react';
import type { ListViewRef } from '#/components/list/ListView';
import { Search } from '#/components/list/Search';
import { SearchBarScan } from '#/components/list/SearchBarScan';
import { confirm } from '#/components/overlay/ask';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { ArchiveRow } from '#/screens/vio/goods-info/ArchiveRow';
import { type ArchiveFilter, filterQuery, noFilter } from '#/screens/vio/goods-info/archiveFilter';
import { keepsCompanyGoods, useArchive } from '#/screens/vio/goods-info/useArchive';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getItemDetailByBarCode, searchGoodsInfo } from '#/services/goods/goodsInfoService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getProductNumsBySpecScene } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  /** The filter of the archive list. The search applies it as well. */
  filter?: ArchiveFilter;
}

const askToDelete = ({ itemName }: GoodsInfoItem): Promise<boolean> =>
  confirm($t({ defaultMessage: '确认删除{itemName}?' }, { itemName }), {
    title: $t({ defaultMessage: '删除商品' }),
    ok: $t({ defaultMessage: '确认' }),
  });

/** Finds goods of the archive by words and by barcode. */
function ArchiveSearch({ route }: ScreenProps<Params>) {
  const { filter = noFilter } = route.params ?? {};
  const user = useSession((state) => state.user);
  const hasSpecs = useSession(keepsCompanyGoods);
  const list = useRef<ListViewRef<GoodsInfoItem>>(null);
  const { open, actionsOf } = useArchive(list, askToDelete);

  const scan = (code: string) => {
    const { branchNum, appUserDepartment: itemDepartment } = user;
    const found = getItemDetailByBarCode(code, { branchNum, itemDepartment, limit: undefined });
    return scanItem(found, (goods) => open(goods.itemNum, goods), code, { multiple: true });
  };

  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<GoodsInfoItem>
        listRef={list}
        preSearch
        delay={300}
        limit={10}
        right={<SearchBarScan />}
        fetch={async ({ keywords, page, limit }) => {
          const query = filterQuery(filter, user);
          if (!hasSpecs || !keywords) return searchGoodsInfo(keywords, page, limit, query);
          // Specs have their own names and codes.
          const numbers = await getProductNumsBySpecScene({ keyword: keywords });
          const words = numbers.length ? '' : keywords;
          return searchGoodsInfo(words, page, limit, { ...query, itemNumString: numbers.join(',') });
        }}
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => (
          <ArchiveRow goods={item} actions={actionsOf(item)} onPress={() => void open(item.itemNum)} />
        )}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/search',
  component: ArchiveSearch,
  options: { title: $t({ defaultMessage: '商品档案' }) },
});
