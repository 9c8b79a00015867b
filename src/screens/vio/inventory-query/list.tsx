import { useRef, useState } from 'react';
import { SortChips, type SortColumn } from '#/components/filter/SortChips';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import { Modal } from '#/components/overlay/Modal';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { SortedStockItem } from '#/screens/vio/inventory-query/SortedStockItem';
import { stockFields } from '#/screens/vio/inventory-query/stockFields';
import { getItemByBarCode } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { storedFilter } from '#/services/session/storedFilter';
import { $t } from '#/services/text/intl';
import { findStockLots } from '#/trade/stock/stockLots';
import {
  findStock,
  nextStockSort,
  STOCK_PRICE,
  type StockColumn,
  type StockFilter,
  type StockRow,
  type StockSort,
  stockFigures,
  stockRequest,
} from '#/trade/stock/stockQuery';

const usualStockFilter: StockFilter = {
  notShowZero: true,
  branches: [],
  storehouses: [],
  categories: [],
  deps: [],
  itemMethod: '',
  status: [],
  itemUnit: '库存单位',
  filterNegativeItems: 0,
  tags: [],
  onlyManagementItem: false,
  suppliers: [],
  supplierType: '',
  brand: [],
  showDirectItem: false,
  inventoryType: 0,
};

const columns = (): SortColumn<StockColumn>[] => [
  { key: 'inventoryUseAmount', name: $t({ defaultMessage: '库存数量' }) },
  { key: 'inventoryMoney', name: $t({ defaultMessage: '库存金额' }) },
  { key: 'inventoryPrice', name: $t({ defaultMessage: '成本单价' }) },
  { key: 'inventorySaleMoney', name: $t({ defaultMessage: '零售金额' }) },
  { key: 'inventoryValidAmount', name: $t({ defaultMessage: '有效库存' }) },
];

function StockList({ navigation }: ScreenProps) {
  const user = useSession((state) => state.user);
  const mayPrice = may(STOCK_PRICE);
  const [sort, setSort] = useState<StockSort>();
  const list = useRef<ListViewRef<StockRow>>(null);
  /** The numbers of scanned goods. The next request is limited to them and ignores the typed text. */
  const scanned = useRef<number[]>(undefined);
  /** The scanned goods of the current request, for its further pages and for a reload. */
  const asked = useRef<number[]>(undefined);
  const shown = useRef(usualStockFilter);

  const fetch = ({ filter, ...query }: DocumentQuery<StockFilter>, isRenewal?: true) => {
    shown.current = filter;
    if (query.page === 1 && !isRenewal) {
      asked.current = scanned.current;
      scanned.current = undefined;
    }
    const itemNums = asked.current;
    const keywords = itemNums ? '' : query.keywords;
    return findStock(stockRequest({ ...query, keywords, filter, sort, itemNums }, user));
  };
  const scan = async (code: string) => {
    const found = await getItemByBarCode(code, { branchNum: user.branchNum });
    if (!found.length) return Modal.error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
    scanned.current = found.map(({ itemNum }) => itemNum);
    await list.current?.fetch();
  };
  const { run: openLots } = useRequest(
    async (row: StockRow) => ({ row, items: await findStockLots(row.itemNum, shown.current) }),
    {
      onSuccess: ({ row, items }) =>
        navigate('vio/inventory-query/details', {
          itemName: row.itemName,
          items,
          isDirectItem: shown.current.showDirectItem,
        }),
    },
  );

  const sortable = columns();
  const active = Math.max(
    0,
    sortable.findIndex(({ key }) => key === sort?.[0]),
  );
  return (
    <DocumentList<StockRow, StockFilter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' }), onScan: scan }}
      filter={{
        defaultValue: usualStockFilter,
        initialValue: { ...usualStockFilter, ...storedFilter('inventoryQuery') },
        data: stockFields(),
      }}
      inputs={[sort]}
      fetch={fetch}
      totals={[
        {
          title: $t({ defaultMessage: '库存金额：' }),
          of: ([first]) => first?.inventoryAllMoney,
          authority: STOCK_PRICE,
        },
        {
          title: $t({ defaultMessage: '库存数量：' }),
          of: ([first]) => first?.inventoryAllQty,
          unit: '',
          precision: 3,
        },
      ]}
      bar={<SortChips columns={sortable} sort={sort} onPress={(key) => setSort(nextStockSort(sort, key))} />}
      gap={0}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderItem={(row) => (
        <SortedStockItem
          name={row.itemName}
          goods={row}
          figures={stockFigures(row, shown.current.itemUnit, mayPrice)}
          columns={sortable}
          active={active}
          onPress={row.itemLn ? () => void openLots(row) : undefined}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-query/list',
  component: StockList,
  options: { title: $t({ defaultMessage: '库存查询' }) },
});
