import { type RefObject, useEffect } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import type { SwipeAction } from '#/components/list/SwipeRow';
import { isAllowed } from '#/components/session/isAllowed';
import { readGoods } from '#/screens/vio/goods-info/readGoods';
import { HEAD_OFFICE } from '#/services/constants/appConstants';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { deleteGoods } from '#/services/goods/goodsInfoService';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { listRefresh } from '#/trade/goods/listRefresh';

const mayDo = (right: string): boolean => isAllowed(right, $t({ defaultMessage: '无权限，请联系管理员' }));

/**
 * What can be done with the goods of an archive list: open, and at head office edit and delete. The list is renewed
 * when a goods was saved. `askToDelete` asks in the manner of the screen.
 */
export function useArchive(
  list: RefObject<ListViewRef<GoodsInfoItem> | null>,
  askToDelete: (goods: GoodsInfoItem) => Promise<boolean>,
) {
  // Newer companies keep their records in another service, so this one must not save them.
  const noEdit = useSession(({ unionUser }) => unionUser.company.new_interface_flag);
  const mayChange = useSession(({ user }) => user.branchNum === HEAD_OFFICE) && !noEdit;
  useEffect(() => {
    const subscription = listRefresh.subscribe({ next: () => void list.current?.fetch(1) });
    return () => subscription.unsubscribe();
  }, [list]);

  const { run: open } = useRequest(readGoods, {
    onSuccess: (read) => navigate('vio/goods-info/detail', { ...read, noEdit }),
  });
  const { run: edit } = useRequest(readGoods, { onSuccess: (read) => navigate('vio/goods-info/edit', read) });
  const { run: remove } = useRequest(
    async (goods: GoodsInfoItem) => {
      await deleteGoods({ itemNum: goods.itemNum });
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
