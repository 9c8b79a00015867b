import { useEffect, useRef, useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { SortChips } from '#/components/filter/SortChips';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Page } from '#/components/page/Page';
import { ReportBranchChip } from '#/components/picker/ReportBranchChip';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { AbcGoodsRow } from '#/screens/report/abc-report/AbcGoodsRow';
import {
  type AbcQuery,
  type AbcRow,
  abcTabs,
  className,
  loadAbcRows,
  STOCK_ABC,
  sortedAbcRows,
} from '#/screens/report/abc-report/abc';
import { getGoods } from '#/services/goods/goodsService';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { nextColumnSort } from '#/trade/report/columns';
import type { ColumnSort } from '#/trade/report/report';
import { useWordSearch } from '#/trade/report/useWordSearch';

export type Params = AbcQuery;

/** Shows all goods, by the classes of one figure. */
function AbcDetail({ route }: ScreenProps<Params>) {
  const [query, setQuery] = useState(route.params);
  const { report, start, end, type, branches } = query;
  const tabs = abcTabs(report);
  const [sort, setSort] = useState<ColumnSort>([tabs[0]!.key, 'DESC']);
  const { words } = useWordSearch({ placeholder: $t({ defaultMessage: '输入商品名称搜索' }) });
  const [scan, setScan] = useState<{ itemNum: number; words: string }>();
  // Typing after a scan starts another search, even if the text is removed again.
  if (scan && scan.words !== words) setScan(undefined);

  const [rows, setRows] = useState<readonly AbcRow[]>();
  const list = useRef<ListViewRef<AbcRow>>(null);
  useEffect(() => {
    // The list now uses the new query.
    if (query) void list.current?.fetch();
  }, [query]);

  return (
    <Page>
      <Scanner
        onSuccess={(code) =>
          scanItem(
            getGoods({ barcode: code, branchNum: HEAD_OFFICE, offset: 0, limit: 1 }),
            ({ itemNum }) => setScan({ itemNum, words }),
            undefined,
            { changeMessageType: true },
          )
        }
      />
      <Queries
        value={{ start, end, type }}
        onChange={(period) => {
          setQuery({ ...query, ...period });
          setScan(undefined);
        }}
        disabled={report === STOCK_ABC}
        other={
          <ReportBranchChip multiple value={branches} onChange={(chosen) => setQuery({ ...query, branches: chosen })} />
        }
      />
      <SortChips
        columns={tabs}
        sort={sort}
        onPress={(key) => {
          setSort(nextColumnSort(sort, key, false)!);
          setScan(undefined);
        }}
      />
      <ListView
        white
        ref={list}
        renews={false}
        limit={WHOLE_LIST}
        fetch={() => loadAbcRows(query)}
        data={rows && sortedAbcRows(report, rows, sort, { words, itemNum: scan?.itemNum })}
        onChange={setRows}
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => <AbcGoodsRow report={report} row={item} note={className(report, item.letters)} />}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/abc-report/detail',
  component: AbcDetail,
  options: { headerRight: () => <CameraScanner /> },
});
