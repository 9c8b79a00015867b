import { Tag } from '#/components/text/Tag';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** A tag with the free gift of a line, if it has one. */
export const GiftTag = ({ line }: { line?: WholesaleLine }) =>
  !!line?.itemPresentUseQty &&
  !!line.itemPresentUnit && (
    <Tag type="gift">
      {$t({ defaultMessage: '赠{quantity}{unit}' }, { quantity: line.itemPresentUseQty, unit: line.itemPresentUnit })}
    </Tag>
  );
