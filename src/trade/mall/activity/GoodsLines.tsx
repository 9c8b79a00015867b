import { useState } from 'react';
import { SearchBar } from '#/components/list/SearchBar';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { $t } from '#/services/text/intl';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { PromotionGoodsItem } from '#/trade/mall/goods/PromotionGoodsItem';

interface Props<Line extends ActivityGoods> {
  lines: readonly Line[];
  /** Gets the place of the line. Without it lines have no settings. */
  onPress?: (place: number) => void;
  /** Without it none can be taken out. */
  onRemove?: (line: Line) => void;
  /** What the price of the activity is called. */
  priceName?: string;
  /** What the search looks at; the name that is shown unless given. */
  nameOf?: (line: Line) => string;
  /** Whether other goods follow. */
  endsGroup?: (line: Line) => boolean;
  /** They belong to the activity alone, all under the same id of the library. */
  isSelfCreate?: boolean;
}

export const activityGoodsKey = ({ product_id, variant_id }: ActivityGoods): string => `${product_id} ${variant_id}`;
const shownName = ({ show_name, product_name }: ActivityGoods): string => show_name || product_name || '';

/** The goods of an activity. A swipe takes a line out, a press opens its settings. */
export function GoodsLines<Line extends ActivityGoods>(props: Props<Line>) {
  const { lines, onPress, onRemove, priceName, nameOf = shownName, endsGroup, isSelfCreate = false } = props;
  const [words, setWords] = useState('');
  return (
    <>
      <SearchBar value={words} placeholder={$t({ defaultMessage: '输入活动商品名称' })} onChange={setWords} />
      <VirtualList
        data={lines.filter((line) => nameOf(line).includes(words))}
        keyExtractor={isSelfCreate ? (line) => String(lines.indexOf(line)) : activityGoodsKey}
        keyboardShouldPersistTaps="handled"
        extraData={[lines, !onRemove]}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
        renderItem={({ item }) => (
          <SwipeRow onRemove={onRemove ? () => onRemove(item) : undefined}>
            <PromotionGoodsItem
              goodItem={item}
              activityTag={priceName}
              isSelfCreate={isSelfCreate}
              onPress={onPress && (() => onPress(lines.indexOf(item)))}
            />
            {endsGroup?.(item) && <WhiteSpace size="xs" />}
          </SwipeRow>
        )}
      />
    </>
  );
}
