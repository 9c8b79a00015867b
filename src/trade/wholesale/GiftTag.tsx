import { Tag } from '#/components/text/Tag';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** What comes free with the goods of a card, if anything does. */
export const GiftTag = ({ line }: { line?: WholesaleLine }) =>
  !!line?.itemPresentUseQty &&
  !!line.itemPresentUnit && (
    <Tag type="gift">
      {$t({ defaultMessage: '赠{quantity}{unit}' }, { quantity: line.itemPresentUseQty, unit: line.itemPresentUnit })}
    </Tag>
  );
