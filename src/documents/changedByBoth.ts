import { usuallyNamed } from '#/documents/readings';
import type { Moments } from '#/services/documents/changes';
import { lineKey } from '#/services/documents/lineKey';
import { quantitiesByUnit, quantityText } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';

interface Order {
  orderMemo?: string;
  details?: OrderLine[];
}

const inEach = <From, To>({ opened, held, now }: Moments<From>, read: (moment: From) => To): Moments<To> => ({
  opened: read(opened),
  held: read(held),
  now: read(now),
});

const quantityOf = (lines: readonly OrderLine[]): string =>
  quantityText(
    quantitiesByUnit(
      lines,
      ({ itemUseQty }) => itemUseQty,
      ({ itemUseUnit }) => itemUseUnit,
    ),
  );
/** The base price, as another unit changes only the price of that unit. Empty where the lines have none. */
const priceOf = (lines: readonly OrderLine[]): string =>
  lines.flatMap(({ itemPrice, itemUsePrice }) => itemPrice ?? itemUsePrice ?? []).join();
const memoOf = (lines: readonly OrderLine[]): string =>
  lines.flatMap(({ itemMemo }) => itemMemo || []).join($t({ defaultMessage: '、' })) || '--';

/** Others have changed it, and the next save would change it again. */
const isContested = ({ opened, held, now }: Moments<string>): boolean => now !== held && now !== opened;

/** "牛奶：现为25箱，保留您的修改则为21箱". */
const told = (name: string, values: Moments<string>): string | false =>
  isContested(values) && $t({ defaultMessage: '{name}：现为{now}，保留您的修改则为{held}' }, { name, ...values });

/**
 * Names what others have changed in a document and its next save would change again. `held` is the document as it is
 * `now`, with what was typed here. Several lines of one product are compared as one.
 */
export function changedByBoth(moments: Moments<unknown>): (string | false)[] {
  const orders = inEach(moments, (state) => {
    // Kits are a list, as several are made at once. A saved one is opened alone.
    const { order, orders: [only] = [] } = state as { order?: object; orders?: readonly object[] };
    return usuallyNamed<Order>(order ?? only ?? (state as object));
  });
  const goods = inEach(orders, ({ details = [] }) => groupBy(details.map(usuallyNamed<OrderLine>), lineKey));
  const texts = [
    told(
      $t({ defaultMessage: '单据备注' }),
      inEach(orders, ({ orderMemo }) => orderMemo || '--'),
    ),
    ...[...new Map([...goods.now, ...goods.held])].flatMap(([key, [line]]) => {
      const name = line!.itemName;
      const lines = inEach(goods, (each) => each.get(key) ?? []);
      const prices = inEach(lines, priceOf);
      return [
        told(name, inEach(lines, quantityOf)),
        // Leaves the prices out, as not every user may see them.
        prices.held !== '' && isContested(prices) && $t({ defaultMessage: '{name}：单价已在别处修改' }, { name }),
        told(name, inEach(lines, memoOf)),
      ];
    }),
  ];
  return [...new Set(texts)];
}

/** Does the same as `changedByBoth` for a record without goods, with the facts that its form shows. */
export function factsChangedByBoth<Doc>(
  moments: Moments<Doc>,
  factsOf: (doc: Doc) => readonly (readonly [name: string, value: string])[],
): (string | false)[] {
  const facts = inEach(moments, (doc) => new Map(factsOf(doc)));
  return [...new Map([...facts.now, ...facts.held]).keys()].map((name) =>
    told(
      name,
      inEach(facts, (each) => each.get(name) || '--'),
    ),
  );
}
