import { type ReactElement, type ReactNode, useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { SearchBar } from '#/components/list/SearchBar';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { filterItemsByKeywords } from '#/services/goods/filterItems';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props<Line> {
  /** Stands above the lines and scrolls with them. */
  head: ReactElement;
  lines: Line[];
  keyExtractor: (line: Line) => string;
  renderLine: (line: Line) => ReactNode;
  /** The totals, and what can be done with the document. */
  footer: ReactNode;
  /** What the rows depend on besides their lines. */
  extraData?: unknown;
}

/** A document as a whole. The search only hides lines: totals and saves always mean all of them. */
export function DocumentScreen<Line extends OrderLine>({
  head,
  lines,
  keyExtractor,
  renderLine,
  footer,
  extraData,
}: Props<Line>) {
  const [keywords, setKeywords] = useState('');
  const search = useDebounce(setKeywords, 300);
  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })} onChange={search} />
      <VirtualList
        data={keywords ? filterItemsByKeywords(lines, keywords) : lines}
        extraData={extraData}
        keyExtractor={keyExtractor}
        renderItem={({ item }) => renderLine(item)}
        initialNumToRender={15}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={head}
        ListEmptyComponent={<NoData type="goods" text={$t({ defaultMessage: '暂无数据~' })} />}
      />
      {footer}
    </Page>
  );
}
