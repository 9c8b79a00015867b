import { type ReactElement, type ReactNode, type Ref, useState } from 'react';
import type { FlatList } from 'react-native';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { DocumentSearchBar } from '#/documents/list/DocumentSearchBar';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { $t } from '#/services/text/intl';

interface Props<Line> {
  /** Stands above the lines and scrolls with them. */
  head?: ReactElement;
  lines: Line[];
  keyExtractor: (line: Line) => string;
  renderLine: (line: Line) => ReactNode;
  /** The totals, and what can be done with the document. As a function it gets the lines that the search has left. */
  footer: ReactNode | ((shown: Line[]) => ReactNode);
  /** Other data that the rows depend on. */
  extraData?: unknown;
  /** Searches the lines for scanned codes. */
  scans?: boolean;
  /** Also gets each scanned code, such as to bring the line into view. */
  onScan?: (code: string) => void;
  /** Replaces the search by name, code and barcode for lines that lack these. */
  find?: (lines: Line[], keywords: string) => Line[];
  /** The placeholder of the search field. */
  placeholder?: string;
  /** Stands above the lines and doesn't scroll, such as tabs. */
  bar?: ReactNode;
  /** Stands in place of the lines where there are none, also without a search. */
  empty?: string;
  listRef?: Ref<FlatList<Line>>;
}

/** The screen of a whole document. The search only hides lines: totals and saves always include all of them. */
export function DocumentScreen<Line extends object>({
  head,
  lines,
  keyExtractor,
  renderLine,
  footer,
  extraData,
  scans,
  onScan,
  find = filterItemsByKeywords as (lines: Line[], keywords: string) => Line[],
  placeholder = $t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' }),
  bar,
  empty,
  listRef,
}: Props<Line>) {
  const [keywords, setKeywords] = useState('');
  const shown = keywords ? find(lines, keywords) : lines;
  return (
    <Page>
      <DocumentSearchBar
        placeholder={placeholder}
        onSearch={setKeywords}
        onScan={
          scans
            ? (code, search) => {
                onScan?.(code);
                search(code);
              }
            : undefined
        }
      />
      {bar}
      <VirtualList
        ref={listRef}
        data={shown}
        extraData={extraData}
        keyExtractor={keyExtractor}
        renderItem={({ item }) => renderLine(item)}
        initialNumToRender={15}
        ListHeaderComponent={head}
        ListEmptyComponent={
          <NoData type="goods" text={(!lines.length && empty) || $t({ defaultMessage: '暂无数据~' })} />
        }
      />
      {typeof footer === 'function' ? footer(shown) : footer}
    </Page>
  );
}
