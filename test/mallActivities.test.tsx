import { screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

/**
 * What holds for every kind of activity in the mall: who opens a stored one and saves it unchanged has changed nothing,
 * also when the levels of the members can't be read. A kind takes part with a line in `activities`.
 */
interface ActivityCase {
  editor: RouteName;
  /** Its name in the calls of the mall. */
  object: string;
  /** The tab with the button to save; the open one unless given. */
  tab?: string;
  /** Fields that every save settles, whatever they were. */
  settles?: Fields;
}

const activities: Record<string, ActivityCase> = {
  打包一口价: { editor: 'zorvane/zorvane-bale-promotion/detail', object: 'balepromotion', tab: '优惠设置' },
  满减送: { editor: 'zorvane/zorvane-fulldiscount-promotion/detail', object: 'fulldiscountpromotion' },
  加价购: { editor: 'zorvane/zorvane-markuppurchase-promotion/detail', object: 'extrapurchasepromotion' },
  砍价: { editor: 'zorvane/zorvane-massbargain-promotion/detail', object: 'massbargainpromotion', tab: '优惠设置' },
  商品套餐: {
    editor: 'zorvane/zorvane-bundlingsale-promotion/detail',
    object: 'bundlingsalepromotion',
    tab: '优惠设置',
  },
  限时折扣: { editor: 'zorvane/zorvane-limitdiscount-promotion/detail', object: 'limitdiscountpromotion' },
  新人购: { editor: 'zorvane/zorvane-newcomerpurchase-promotion/detail', object: 'newcomerpurchasepromotion' },
  整点秒杀: { editor: 'zorvane/zorvane-flashsale-promotion/detail', object: 'flashsalepromotion' },
  群接龙: { editor: 'zorvane/group-solitaire-v2/create', object: 'groupchainpromotion' },
  好货团: { editor: 'zorvane/zorvane-hht/detail', object: 'qualitygrouppurchasepromotion' },
  拼团: { editor: 'zorvane/zorvane-grouppurchase-promotion/detail', object: 'grouppurchasepromotion' },
};

const cases = Object.entries(activities).flatMap(([name, each]) => [
  { name, state: '进行中', place: 0, ...each },
  { name, state: '未开始', place: 1, ...each },
]);

test.each(cases)('$name, $state: opened and saved unchanged it stays as it is', async (each) => {
  const { editor, object, place, tab, settles } = each;
  const backOffice = createBackOffice();
  const stored = activitiesIn(backOffice.world, object)[place]!;
  const before = JSON.parse(JSON.stringify(stored)) as Fields;
  backOffice.faults.push({ path: 'viperlevel.find', status: 500 });
  await renderApp(editor, { backOffice, params: { id: stored.id }, state: mallUser() });
  await screen.findByDisplayValue(before.name);
  if (tab) await user.click(screen.getByRole('tab', { name: tab }));
  await press('保存');
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  await waitFor(() => expect(stored).toEqual({ ...before, ...settles }));
});

/** What every activity has, and every line of its goods. */
const ALWAYS = ['id', 'name', 'start_time', 'end_time', 'product_id', 'variant_id', 'product_name'];
const empty = (record: Fields) => {
  for (const field of Object.keys(record)) if (!ALWAYS.includes(field)) record[field] = null;
};

test.each(cases)('$name, $state: what says null is empty', async ({ editor, object, place }) => {
  const backOffice = createBackOffice();
  const stored = activitiesIn(backOffice.world, object)[place]!;
  // Either the activity says nothing, or its goods do.
  for (const record of place ? [stored] : (stored.products ?? [])) empty(record);
  await renderApp(editor, { backOffice, params: { id: stored.id }, state: mallUser() });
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
