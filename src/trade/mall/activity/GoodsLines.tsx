import { useState } from 'react';
import { SearchBar } from '#/components/list/SearchBar';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type ActivityGoods, goodsKey } from '#/trade/mall/activity/activity';
import { PromotionGoodsItem } from '#/trade/mall/goods/PromotionGoodsItem';

export interface LineProps {
  line: ActivityGoods;
  /** Returns the function that removes the line, or undefined where the line can't be removed. */
  remove: (line: ActivityGoods) => (() => void) | undefined;
  /** Opens the settings of the line, where it has any. */
  open?: (line: ActivityGoods) => void;
  /** The name of the activity's price. */
  priceName?: string;
  /** The price of a line that doesn't hold it. The usual price stands in for an unknown one. */
  priceOf?: (line: ActivityGoods) => number | null | undefined;
  /** The goods belong to the activity alone. */
  isSelfCreate?: boolean;
}

/** A line of goods. A swipe removes it, a press opens its settings. */
export const SwipeLine = ({ line, open, remove, priceName, priceOf, isSelfCreate }: LineProps) => (
  <SwipeRow onRemove={remove(line)}>
    <PromotionGoodsItem
      goodItem={priceOf ? { ...line, price: priceOf(line) } : line}
      activityTag={priceName}
      isSelfCreate={isSelfCreate}
      onPress={open && (() => open(line))}
    />
  </SwipeRow>
);

interface Props extends Omit<LineProps, 'line'> {
  lines: readonly ActivityGoods[];
  /** Whether the next line has other goods. */
  endsGroup?: (line: ActivityGoods) => boolean;
}

/** All lines of goods, with a search by their shown names. */
export function GoodsLines({ lines, endsGroup, ...look }: Props) {
  const [words, setWords] = useState('');
  return (
    <>
      <SearchBar placeholder={$t({ defaultMessage: '输入活动商品名称' })} onChange={setWords} />
      <VirtualList
        data={lines.filter(({ show_name, product_name }) => mentions(words, show_name || product_name || ''))}
        keyExtractor={look.isSelfCreate ? (line) => String(lines.indexOf(line)) : goodsKey}
        extraData={[lines, !look.remove]}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
        renderItem={({ item }) => (
          <>
            <SwipeLine {...look} line={item} />
            {endsGroup?.(item) && <WhiteSpace size="xs" />}
          </>
        )}
      />
    </>
  );
}
