import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { costRights } from '#backoffice/seed/privileges';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('clients narrow cards and days; who may not see costs is shown three figures', async () => {
  const backOffice = createBackOffice();
  for (const account of backOffice.world.accounts)
    account.privileges = costRights.filter((name) => !name.includes('商品批发成本'));
  const { requests } = await renderApp('report/wholesale-report/data', { backOffice });
  const asked = () => requests.filter(({ path }) => path.endsWith('wholesaleAnalysis')).map(({ body }) => body);
  expect(await screen.findAllByRole('button', { name: /^批发/ })).toHaveLength(3);

  await pressButton('筛选');
  await pressButton('选择');
  await press('李记餐饮');
  await press('确定');
  await press('确定');
  await waitFor(() => expect(asked().slice(-2)).toMatchObject([{ clientFids: 'C001' }, { clientFids: 'C001' }]));
  await pressButton('筛选');
  await press('重置');
  await waitFor(() => expect(asked().at(-1)).not.toHaveProperty('clientFids'));
});
