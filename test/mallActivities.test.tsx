import { fireEvent, screen, waitFor } from '@testing-library/react';
import type { ActivityField } from '#/trade/mall/activity/activityFields';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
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
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { asRead } from '#test/asRead';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

/**
 * Rules for every kind of mall activity: saving a stored one unchanged must not change it, even if the levels of
 * members can't be read. A new kind needs a line in `activities`.
 */
interface ActivityCase {
  kind: Pick<ActivityKind<never>, 'editor'> & { begin: () => object; fields: (held: never) => object };
  /** Its name in the calls of the mall. */
  object: string;
  /** The tab with the button to save; the open one unless given. */
  tab?: string;
}

const activities: Record<string, ActivityCase> = {
  打包一口价: { kind: bale, object: 'balepromotion', tab: '优惠设置' },
  满减送: { kind: fullDiscount, object: 'fulldiscountpromotion' },
  加价购: { kind: markupPurchase, object: 'extrapurchasepromotion' },
  砍价: { kind: massBargain, object: 'massbargainpromotion', tab: '优惠设置' },
  商品套餐: { kind: bundlingSale, object: 'bundlingsalepromotion', tab: '优惠设置' },
  限时折扣: { kind: limitDiscount, object: 'limitdiscountpromotion' },
  新人购: { kind: newcomerPurchase, object: 'newcomerpurchasepromotion' },
  整点秒杀: { kind: flashSale, object: 'flashsalepromotion' },
  群接龙: { kind: groupChain, object: 'groupchainpromotion' },
  好货团: { kind: qualityGroup, object: 'qualitygrouppurchasepromotion' },
  拼团: { kind: groupPurchase, object: 'grouppurchasepromotion' },
};

const cases = Object.entries(activities).flatMap(([name, each]) => [
  { name, state: '进行中', place: 0, ...each },
  { name, state: '未开始', place: 1, ...each },
]);

async function saveUnchanged(backOffice: BackOffice, { kind, tab }: ActivityCase, { id, name }: Fields) {
  await renderApp(kind.editor, { backOffice, params: { id }, state: mallUser() });
  await screen.findByDisplayValue(name);
  if (tab) await user.click(screen.getByRole('tab', { name: tab }));
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
}

test.each(cases)('$name, $state: opened and saved unchanged it stays as it is', async (each) => {
  const { object, place } = each;
  const backOffice = createBackOffice();
  const stored = activitiesIn(backOffice.world, object)[place]!;
  const before = asRead(stored);
  backOffice.faults.push({ path: 'viperlevel.find', status: 500 });
  await saveUnchanged(backOffice, each, stored);
  await waitFor(() => expect(asRead(stored)).toEqual(before));
});

test.each(Object.entries(activities))(
  '%s, 进行中: what is fixed by then stops no save, even if it is missing',
  async (_, each) => {
    const backOffice = createBackOffice();
    const [running] = activitiesIn(backOffice.world, each.object) as [Fields];
    const begun = each.kind.begin();
    const fields: Record<string, ActivityField<never>> = {
      ...each.kind.fields({ record: begun, opened: begun } as never),
    };
    for (const [field, { isOpen }] of Object.entries(fields))
      if (!isOpen && field !== 'start_time') running[field] = null;
    await saveUnchanged(backOffice, each, running);
  },
);

/** Fields that every activity and every line of goods has. */
const ALWAYS = ['id', 'name', 'start_time', 'end_time', 'product_id', 'variant_id', 'product_name'];
const empty = (record: Fields) => {
  for (const field of Object.keys(record)) if (!ALWAYS.includes(field)) record[field] = null;
};

test.each(cases)('$name, $state: what says null is empty', async ({ kind, object, place }) => {
  const backOffice = createBackOffice();
  const stored = activitiesIn(backOffice.world, object)[place]!;
  // Empties either the activity or its goods.
  for (const record of place ? [stored] : (stored.products ?? [])) empty(record);
  await renderApp(kind.editor, { backOffice, params: { id: stored.id }, state: mallUser() });
  await screen.findByDisplayValue(stored.name);
  for (const tab of screen.getAllByRole('tab')) {
    await user.click(tab);
    await waitFor(() => expect(tab.getAttribute('aria-selected')).toBe('true'));
  }
  const [settings] = screen.queryAllByText('设置');
  if (!settings) return;
  await user.click(settings);
  await screen.findByText('活动商品设置');
});

test.each(cases)(
  '$name, $state: what a colleague has changed meanwhile stays',
  async ({ kind, object, place, tab }) => {
    const backOffice = createBackOffice();
    const stored = activitiesIn(backOffice.world, object)[place]!;
    await renderApp(kind.editor, { backOffice, params: { id: stored.id }, state: mallUser() });
    fireEvent.change(await screen.findByDisplayValue(stored.name), { target: { value: '换了名字' } });
    // Meanwhile a colleague changes the shops, the end and the amounts of one product.
    const [line] = stored.products ?? [{}];
    Object.assign(line, { max_amount: 888, virtual_sold_amount: 77 });
    Object.assign(stored, { branch_range_type: 'SELECTED', branch_ids: [912], end_time: '2098-01-01 08:00:59' });
    const after = asRead({ ...stored, name: '换了名字' });
    if (tab) await user.click(screen.getByRole('tab', { name: tab }));
    await press('保存');
    await answer('请确认是否保存?');
    await arriveAt('common/result');
    expect(asRead(stored)).toEqual(after);
  },
);
