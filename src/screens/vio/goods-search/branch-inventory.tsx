import { useLoad } from '#/components/hooks/useLoad';
import { useSteady } from '#/components/hooks/useSteady';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { stockByBranch } from '#/screens/vio/goods-search/stockByBranch';
import { quantityIn } from '#/services/documents/quantityText';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  branches: { branchNum: number; branchName: string }[];
  item: Pick<GoodsRecord, 'itemNum'> & Partial<GoodsRecord>;
}

/** Shows the stock of a product in each branch. */
function BranchStock({ route }: ScreenProps<Params>) {
  const { branches = [], item } = route.params ?? {};
  const itemNum = item?.itemNum;
  const branchNums = useSteady(branches.map(({ branchNum }) => branchNum));
  const stock = useLoad(async () => (itemNum ? stockByBranch(itemNum, branchNums) : []), [itemNum, branchNums]);
  const names = new Map(branches.map(({ branchNum, branchName }) => [branchNum, branchName]));
  return (
    <Page>
      <Loaded from={stock} empty={<NoData />}>
        {(rows) => (
          <VirtualList
            data={rows}
            keyExtractor={({ branchNum }) => String(branchNum)}
            renderItem={({ item: { branchNum, amount } }) => (
              <ListItem title={names.get(branchNum) ?? ''} extra={quantityIn(amount, item.itemUnit)} />
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/branch-inventory',
  component: BranchStock,
  options: { title: $t({ defaultMessage: '库存' }) },
});
