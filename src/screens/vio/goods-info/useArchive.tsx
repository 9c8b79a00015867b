import type { RefObject } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import type { SwipeAction } from '#/components/list/SwipeRow';
import { isAllowed } from '#/components/session/isAllowed';
import { isGone, once } from '#/documents/takeOnce';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { readGoods, readRecord } from '#/screens/vio/goods-info/readGoods';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { deleteGoods } from '#/services/goods/goodsInfoService';
import { navigate } from '#/services/navigation/rootNavigation';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession, type SessionState, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readProduct } from '#/trade/goods/company/openProduct';

const mayDo = (right: string): boolean => isAllowed(right, $t({ defaultMessage: '无权限，请联系管理员' }));

/** Whether the company keeps its records in the goods centre, which has its own screens. */
export const keepsCompanyGoods = ({ unionUser }: Pick<SessionState, 'unionUser'>): boolean =>
  unionUser.company.new_interface_flag;

const deleteOnce = once(
  deleteGoods,
  isGone(({ itemNum }) => readRecord(itemNum)),
);

/** Reads a record, and returns the function that opens it. */
const opened = (screen: 'detail' | 'edit') => async (itemNum: number, scanned?: GoodsInfoItem) => {
  if (keepsCompanyGoods(getSession())) {
    const product = await readProduct(itemNum);
    return () => navigate(`setting-center/new-goods-info/${screen}`, product);
  }
  const goods = await readGoods(itemNum, scanned);
  return () => navigate(`vio/goods-info/${screen}`, goods);
};

/**
 * Returns the actions of an archive list: open, and at head office edit and delete. `askToDelete` asks before a
 * deletion.
 */
export function useArchive(
  list: RefObject<ListViewRef<GoodsInfoItem> | null>,
  askToDelete: (goods: GoodsInfoItem) => Promise<boolean>,
) {
  const mayChange = useSession(({ user }) => user.branchNum === HEAD_OFFICE);
  useUnsureSaves(() => void list.current?.renew());

  const { run: open } = useRequest(opened('detail'), { onSuccess: (show) => show() });
  const { run: edit } = useRequest(opened('edit'), { onSuccess: (show) => show() });
  const { run: remove } = useRequest(
    async (goods: GoodsInfoItem) => {
      await deleteOnce({ itemNum: goods.itemNum });
      return goods;
    },
    { onSuccess: (goods) => list.current?.remove(goods) },
  );

  const askAndRemove = async (goods: GoodsInfoItem) => {
    if (mayDo('商品档案删除') && (await askToDelete(goods))) await remove(goods);
  };
  const actionsOf = (goods: GoodsInfoItem): SwipeAction[] =>
    mayChange
      ? [
          {
            text: $t({ defaultMessage: '编辑' }),
            type: 'info',
            onPress: () => mayDo('商品档案编辑') && void edit(goods.itemNum),
          },
          { text: $t({ defaultMessage: '删除' }), onPress: () => void askAndRemove(goods) },
        ]
      : [];
  return { mayChange, open, actionsOf };
}
