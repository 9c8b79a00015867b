import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FilterQuery } from '#/components/filter/FilterQuery';
import { GoodsCategories } from '#/components/goods/GoodsCategories';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { DragList } from '#/components/list/DragList';
import { moveItem } from '#/components/list/moveItem';
import { confirm } from '#/components/overlay/ask';
import { ModalView } from '#/components/overlay/ModalView';
import { Toast } from '#/components/overlay/Toast';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import {
  getSortedGoods,
  getSortMenu,
  type Order,
  resetSequence,
  type SortedGoods,
  updateSequence,
} from '#/screens/vio/goods-sort/goodsSortService';
import { MoveBar } from '#/screens/vio/goods-sort/MoveBar';
import { ROW_HEIGHT, SortRow } from '#/screens/vio/goods-sort/SortRow';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Shelf {
  category: string;
  goods: readonly SortedGoods[];
  /** The stored order. */
  saved: readonly SortedGoods[];
  /** The `itemNum` of the goods that can be moved. */
  selected?: number;
}

async function readShelf(category: string, branchNum: number): Promise<Shelf> {
  const goods = await getSortedGoods(category, branchNum);
  return { category, goods, saved: goods, selected: goods[0]?.itemNum };
}

const isChanged = ({ goods, saved }: Shelf): boolean => goods.some((each, index) => each !== saved[index]);

const orders = (): { value: Order; label: string }[] => [
  { value: 'sort', label: $t({ defaultMessage: '恢复默认排序' }) },
  { value: 'ASC', label: $t({ defaultMessage: '标准售价升序' }) },
  { value: 'DESC', label: $t({ defaultMessage: '标准售价降序' }) },
];

function resetQuestion(order: Order, { branchNum, branchName }: { branchNum: number; branchName: string }): string {
  if (order === 'sort') return $t({ defaultMessage: '请确认是否恢复默认排序' });
  if (branchNum === HEAD_OFFICE)
    return $t({ defaultMessage: '99|{branchName}预计需要10分钟排序生效，确认继续吗?' }, { branchName });
  return order === 'ASC'
    ? $t({ defaultMessage: '请确认是否按标准售价升序排序?' })
    : $t({ defaultMessage: '请确认是否按标准售价降序排序?' });
}

function GoodsOrder({ navigation }: ScreenProps) {
  const menu = useLoad(getSortMenu);
  return (
    <Page>
      <Loaded from={menu}>
        {({ categories, first }) =>
          first ? <Shelves navigation={navigation} menu={categories} first={first} /> : <NoData />
        }
      </Loaded>
    </Page>
  );
}

interface ShelvesProps extends Pick<ScreenProps, 'navigation'> {
  menu: CategoryTreeNode[];
  /** The code of the category that is shown first. */
  first: string;
}

/** Sorts the goods of a branch, one category at a time. */
function Shelves({ navigation, menu, first }: ShelvesProps) {
  const user = useSession((state) => state.user);
  const { branchNum } = user;
  const opening = useLoad(() => readShelf(first, branchNum), [first, branchNum]);
  /** The shelf since the user has chosen another category or row, or changed the order. */
  const [changed, setShelf] = useState<Shelf>();
  const shelf = changed ?? opening.data;
  const [order, setOrder] = useState<Order>('sort');
  const [isChoosing, setChoosing] = useState(false);
  const hasChanges = !!shelf && isChanged(shelf);
  useKeepChanges(hasChanges);

  const { run: open } = useRequest((category: string) => readShelf(category, branchNum), { onSuccess: setShelf });
  const choose = async (category: string) => {
    const question = $t({ defaultMessage: '有未保存数据，更改类别将清除，是否继续？' });
    if (!hasChanges || (await confirm(question, { type: 'error' }))) void open(category);
  };
  const { run: save } = useRequest(
    async (saved: Shelf) => {
      await updateSequence(branchNum, saved.goods);
      return saved;
    },
    {
      onSuccess(saved) {
        setShelf({ ...saved, saved: saved.goods });
        Toast.success($t({ defaultMessage: '操作成功' }), 3);
      },
    },
  );
  const { run: reset } = useRequest(
    async (category: string, wanted: Order) => {
      await resetSequence(branchNum, wanted);
      return readShelf(category, branchNum);
    },
    {
      onSuccess(renewed) {
        setShelf({ ...renewed, selected: shelf?.selected });
        Toast.success($t({ defaultMessage: '操作成功' }), 3);
      },
    },
  );
  const askToReset = async (wanted: Order) => {
    if (!shelf || !(await confirm(resetQuestion(wanted, user)))) return;
    setChoosing(false);
    setOrder(wanted);
    void reset(shelf.category, wanted);
  };
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: () => setChoosing((isOpen) => !isOpen) },
  ]);

  const change = (changes: Pick<Shelf, 'goods'> | Pick<Shelf, 'selected'>) =>
    setShelf((held = opening.data) => held && { ...held, ...changes });
  const arrange = (goods: readonly SortedGoods[]) => change({ goods });
  return (
    <>
      <View style={styles.shelves}>
        <GoodsCategories data={menu} activeKey={shelf?.category ?? first} onClick={(key) => void choose(key)} />
        <Loaded from={shelf ? { ...opening, data: shelf, error: undefined } : opening}>
          {({ category, goods, selected }) => (
            <DragList<SortedGoods>
              key={category}
              data={goods}
              rowHeight={ROW_HEIGHT}
              keyExtractor={({ itemNum }) => String(itemNum)}
              ListEmptyComponent={<NoData type="goods" text={$t({ defaultMessage: '暂无商品~' })} />}
              onPress={({ itemNum }) => change({ selected: itemNum })}
              onMove={arrange}
              renderItem={(item, index) => <SortRow goods={item} place={index + 1} />}
              renderBelow={({ itemNum }, index) =>
                itemNum === selected && (
                  <MoveBar index={index} last={goods.length - 1} onMove={(to) => arrange(moveItem(goods, index, to))} />
                )
              }
            />
          )}
        </Loaded>
      </View>
      <ConfirmFooter disabled={!hasChanges} onPress={() => shelf && void save(shelf)}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
      <ModalView mountContainer="parent" visible={isChoosing} onClose={() => setChoosing(false)}>
        <FilterQuery
          data={[{ key: 'order', type: 'radio', label: $t({ defaultMessage: '商品排序' }), group: orders() }]}
          value={{ order }}
          defaultValue={{ order: 'sort' as Order }}
          onChange={(values) => void askToReset(values.order)}
        />
      </ModalView>
    </>
  );
}

const styles = StyleSheet.create({
  shelves: { flex: 1, flexDirection: 'row', overflow: 'hidden', backgroundColor: '#fff' },
});

export const StackScreen = defineScreen({
  name: 'vio/goods-sort/list',
  component: GoodsOrder,
  options: { title: $t({ defaultMessage: '商品排序' }) },
});
