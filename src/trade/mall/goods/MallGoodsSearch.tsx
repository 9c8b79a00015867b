import type { ComponentProps } from 'react';
import { Search } from '#/components/list/Search';
import { $t } from '#/services/text/intl';

interface GoodsQuestion {
  name_or_code_or_barcode: string;
  page_number: number;
  page_size: number;
}

interface Props<Row> extends Omit<ComponentProps<typeof Search<Row>>, 'fetch' | 'limit' | 'placeholder'> {
  find: (question: GoodsQuestion) => Promise<Row[]>;
}

/** Finds goods of the mall by words. */
export const MallGoodsSearch = <Row,>({ find, ...list }: Props<Row>) => (
  <Search<Row>
    {...list}
    autoFocus
    noFetchWhenNoKeywords
    limit={10}
    placeholder={$t({ defaultMessage: '请输入商品名称|商品条码|商品代码' })}
    fetch={({ keywords, page, limit }) =>
      find({ name_or_code_or_barcode: keywords, page_number: page, page_size: limit })
    }
  />
);
