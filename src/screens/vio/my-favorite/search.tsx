import { Search } from '#/components/list/Search';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Toast } from '#/components/overlay/Toast';
import { grey_color } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { GoodsTick } from '#/screens/vio/my-favorite/GoodsTick';
import { useOwnRange } from '#/screens/vio/my-favorite/useOwnRange';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';
import { getFavoriteByBarcode, searchFavoriteGoods } from '#/trade/goods/search/myFavoriteService';

/** Adds scanned goods. A second scan by mistake doesn't remove them. */
function add(goods: GoodsRecord): void {
  const { itemNum, itemName } = goods;
  if (stateOf(myFavoriteSlice).order.itemFlagDetails.some((line) => line.itemNum === itemNum)) {
    Toast.fail($t({ defaultMessage: '商品{itemName}已存在' }, { itemName }), 1);
    return;
  }
  dispatch(myFavoriteSlice.actions.setOrderItem(goods));
  Toast.success($t({ defaultMessage: '商品{itemName}添加成功' }, { itemName }), 1);
}

/** Chooses goods for the template by words and by scans. */
function SearchToFollow() {
  const ownRange = useOwnRange();
  const scan = (code: string) =>
    scanItem(getFavoriteByBarcode(code, { branchNum: getSession().user.branchNum }), add, code, {
      changeMessageType: true,
    });
  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<GoodsRecord>
        preSearch
        limit={10}
        delay={300}
        right={<CameraScanner color={grey_color} style={{ paddingHorizontal: 0 }} />}
        fetch={async ({ keywords, page, limit }) => searchFavoriteGoods(keywords, page, limit, await ownRange())}
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => <GoodsTick goods={item} />}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/my-favorite/search',
  component: SearchToFollow,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
