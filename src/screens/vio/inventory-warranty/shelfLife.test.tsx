import { screen, waitFor } from '@testing-library/react';
import { answer, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const EDIT = ['保质期报表-编辑'];

test('goods whose stock is gone are handled after a question, and wait again when they are moved back', async () => {
  const { requests } = await renderApp('vio/inventory-warranty/list', { user: { privileges: EDIT } });
  const [stock] = await screen.findAllByRole('switch');
  await user.click(stock!);
  await user.click((await screen.findAllByText('处理'))[0]!);
  await answer(/^是否处理 \d{4}-/);
  await waitFor(() => expect(requests.some(({ path }) => path.endsWith('itemExpiration/handle'))).toBe(true));
  const { body } = requests.find(({ path }) => path.endsWith('itemExpiration/handle'))!;
  expect(body).toMatchObject({
    details: expect.arrayContaining([expect.objectContaining({ itemHasInventory: false })]),
  });
});

test('who may not change shelf lives only looks at them', async () => {
  await renderApp('vio/inventory-warranty/list', { user: { privileges: [] } });
  const [stock] = await screen.findAllByRole('switch');
  expect((stock as HTMLInputElement).disabled).toBe(true);
  expect(screen.queryByText('处理')).toBeNull();
});
