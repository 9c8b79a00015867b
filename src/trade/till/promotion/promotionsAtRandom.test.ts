import { changeBy, type FormRow } from '#/components/form/formRows';
import { createDocument } from '#/documents/documentStore';
import { activity } from '#/trade/till/promotion/activity';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import type { Promotion } from '#/trade/till/promotion/promotion';
import { auditAsShown } from '#/trade/till/promotion/promotionChanges';
import { addPromoted, promotedKey, removePromoted, replacePromoted } from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import type { PricedGoods } from '#/trade/till/retailGoods';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice } from '#test/tradeOffice';
import { correctedKeys, typeKeys } from '#test/typeKeys';

/** Promotions are filled in at random, saved, opened, changed and saved again. */

const shownRows = <Draft>(rows: readonly (FormRow<Draft> | false)[] = []): FormRow<Draft>[] =>
  rows.flatMap((row) => row || []);

/** Sets some of the numbers, switches and options of a form. */
function filledIn<Draft extends object>(
  begun: Draft,
  rowsOf: (draft: Draft) => FormRow<Draft>[],
  random: Random,
): Draft {
  const { pick } = random;
  let draft = begun;
  for (const row of rowsOf(begun)) {
    if (pick([true, false, false])) continue;
    const change = (value: unknown) => ({ ...draft, ...changeBy(draft, row, value) });
    if (row.type === 'switch') draft = change(pick([true, false]));
    if (row.type === 'options') draft = change(pick(row.options).value);
    if (row.type !== 'number') continue;
    const number = pick(row.title.includes('折扣率') ? [0.5, 0.85] : [0.5, 3, 8, 9.9, 12]);
    draft = typeKeys(draft, rowsOf, row.title, correctedKeys(number, random));
  }
  return draft;
}

/** What the screens of a promotion show about its benefits. */
const shown = <Order extends Promotion>(kind: PromotionKind<Order>, order: Order) => ({
  type: kind.typeName(order),
  facts: [kind.headFacts?.(order), kind.memberFacts?.(order), kind.facts(order)],
  lines: kind.excepts(order) ? [] : order.details.map((line) => kind.lineFigures(line, order)),
  effect: kind.effectOf(order),
});

const category = [{ posItemTypeCode: '01', posItemTypeName: '水果' }];
const kinds: [string, PromotionKind<Promotion>, (random: Random) => object][] = [
  [
    '促销特价',
    activity as never,
    ({ pick }) => ({ type: pick(['SINGLE_PRICE', 'SINGLE_DISCOUNT', 'CATEGORY_DISCOUNT', 'WHOLE_DISCOUNT']) }),
  ],
  [
    '超额折扣',
    amountOffer as never,
    ({ pick }) => ({ type: pick(['DISCOUNT', 'MONEY']), assignedType: pick(['ITEM', 'CATEGORY', 'WHOLE']) }),
  ],
  [
    '超量特价',
    quantityOffer as never,
    ({ pick }) => ({ type: pick(['SINGLE', 'SCOPE', 'EVEN', 'LADDER']), priceType: pick(['PRICE', 'DISCOUNT']) }),
  ],
];

test.each(kinds)('%s shows the same when it is saved and opened again, and can be audited', async (_, kind, typeOf) => {
  const { world } = openBackOffice();
  const goods = world.goods.slice(5, 8) as PricedGoods[];
  await atRandom(150, async (random) => {
    const chosen = { ...typeOf(random), itemCategory: category, discount: 0.8 };
    const promotion = createDocument(kind.slice, 'new', { order: { ...kind.plan(), ...chosen } });
    for (const _ of ['new', 'opened']) {
      const rows = (order: Promotion) =>
        [kind.rows, kind.timeRows, kind.otherRows].flatMap((each) => shownRows(each?.(order)));
      promotion.set({ order: filledIn(promotion.get().order, rows, random) });
      for (const each of goods) {
        const { order } = promotion.get();
        const line = addPromoted(kind, promotion, { goods: each }) ?? order.details[0]!;
        replacePromoted(
          promotion,
          filledIn(line, () => shownRows(kind.lineRows?.(order)), random),
        );
        if (random.pick([true, false, false])) removePromoted(kind, promotion, promotedKey(line));
      }
      const { order } = promotion.get();
      if (kind.problem(order)) return;
      const no = String(await kind.calls.save(kind.bodyOf(order)));
      const opened = await kind.calls.read(no);
      expect(shown(kind, opened)).toEqual(shown(kind, order));
      expect(auditAsShown(kind, order, opened)).toEqual({ next: 'goOn' });
      promotion.set({ order: opened });
    }
  });
});
