import type { FormRow, NumberRow } from '#/components/form/formRows';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import type { Activity, ActivityGoods } from '#/trade/mall/activity/activity';
import { activityFacts, faultIn, lineRows, linesIn } from '#/trade/mall/activity/activityFields';
import { formOf } from '#/trade/mall/activity/activityForm';
import { type ActivityKind, openActivity, savedActivity } from '#/trade/mall/activity/activityKind';
import { bale } from '#/trade/mall/activity/bale';
import { bundlingSale } from '#/trade/mall/activity/bundlingSale';
import { flashSale } from '#/trade/mall/activity/flashSale';
import { fullDiscount } from '#/trade/mall/activity/fullDiscount';
import { limitDiscount } from '#/trade/mall/activity/limitDiscount';
import { markupPurchase } from '#/trade/mall/activity/markupPurchase';
import { massBargain } from '#/trade/mall/activity/massBargain';
import { newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';
import { groupChain } from '#/trade/mall/group/groupChain';
import { groupPurchase } from '#/trade/mall/group/groupPurchase';
import { qualityGroup } from '#/trade/mall/group/qualityGroup';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice } from '#test/tradeOffice';
import { typeKeys } from '#test/typeKeys';

/** Numbers are typed into the forms of random activities, key by key and corrected. */

const kinds = [
  ...[bale, bundlingSale, flashSale, fullDiscount, limitDiscount, markupPurchase, massBargain, newcomerPurchase],
  ...[groupChain, groupPurchase, qualityGroup],
] as unknown as ActivityKind<Activity>[];

/** Settings of goods that the mall may store as 0, as null, or as a part of a piece. */
const SETTINGS = [
  ...['price', 'max_amount', 'max_amount_per_order', 'order_limit_per_product', 'max_amount_per_customer'],
  ...['multiple', 'start_sale_quantity', 'virtual_sold_amount'],
];

/** Types into some number fields of a form. A corrected number has the same effect as one that was typed at once. */
function fill<Draft extends object>(
  draft: Draft,
  rows: (held: Draft) => readonly FormRow<Draft>[],
  { pick }: Random,
): { draft: Draft; titles: string[] } {
  const titles: string[] = [];
  let held = draft;
  const open = (row: FormRow<Draft>): row is NumberRow<Draft> =>
    row.type === 'number' && row.visible !== false && !row.locked;
  for (const { title } of rows(draft).filter(open)) {
    const row = rows(held)
      .filter(open)
      .find((each) => each.title === title);
    if (!row || pick([true, false])) continue;
    const { precision = 2 } = row;
    const number = pick([0, 0, 1, 12, ...(precision ? [8.5] : []), ...(precision > 1 ? [9.99] : [])]);
    const atOnce = typeKeys(held, rows, title, [number]);
    held = typeKeys(held, rows, title, [...pick([[], [7], [7, 75, 7], [3, null]]), number]);
    expect({ title, number, held }).toEqual({ title, number, held: atOnce });
    titles.push(title);
  }
  return { draft: held, titles };
}

test('what the form of an activity shows is saved, and only what was typed changes', async () => {
  const { world } = openBackOffice();
  dispatch(setUnionUser({ ...getSession().unionUser, type: 'OWNER' }));
  await atRandom(220, async (random) => {
    const { pick } = random;
    const kind = pick(kinds);
    world.kept.delete(`mall/${kind.object}`);
    const stored = activitiesIn(world, kind.object)[pick([0, 1])]!;
    for (const line of [...(stored.products ?? []), ...(stored.accessory_products ?? [])]) {
      // A stock below the sold quantity is refused.
      line.sold_amount = 0;
      for (const name of SETTINGS) if (name in line && pick([true, false, false])) line[name] = pick([null, 0, 1.5]);
    }

    const opened = await openActivity(kind, { id: stored.id });
    const names = (record: Activity) => Object.keys(kind.fields({ record, opened })) as (keyof Activity)[];
    const form = (record: Activity) => formOf(kind, { record, opened }, true, () => {}).rows(...names(record));
    const filled = fill(opened, form, random);
    let record = filled.draft;
    const typed = filled.titles;
    for (const list of ['products', 'accessory_products'] as const) {
      const lines = linesIn(record, list);
      if (!lines.length) continue;
      const line = pick(lines);
      const rows = (held: ActivityGoods) => lineRows(kind, { record, opened }, list, held);
      const { draft, titles } = fill(line, rows, random);
      typed.push(...titles.map((title) => `${line.product_name} ${title}`));
      record = { ...record, [list]: lines.map((each) => (each === line ? draft : each)) };
    }

    const shown = activityFacts(kind, record);
    const untouched = (facts: typeof shown) => facts.filter(([title]) => !typed.includes(title));
    expect([kind.noun(), ...untouched(shown)]).toEqual([kind.noun(), ...untouched(activityFacts(kind, opened))]);
    if (await faultIn(kind, { record, opened })) return;
    await savedActivity(kind).send({ record, opened }, { audit: false }, undefined as never);
    const after = activityFacts(kind, await openActivity(kind, { id: stored.id }));
    expect([kind.noun(), ...after]).toEqual([kind.noun(), ...shown]);
  });
});
