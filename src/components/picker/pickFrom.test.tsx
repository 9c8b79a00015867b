import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { pickBranches, pickSupplier, pickSuppliers } from '#/components/picker/pickers';
import { pickLastFrom } from '#/components/picker/pickFrom';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { renderApp } from '#test/renderApp';

const user = userEvent.setup();
const routes = () => navigationRef.getRootState()!.routes.map(({ name }) => name);
const opened = async <Picked,>(pick: () => Promise<Picked>) => {
  let picked!: Promise<Picked>;
  act(() => {
    picked = pick();
  });
  return picked;
};

test('a picker returns the choice, and undefined when it is left, on whichever way', async () => {
  const { requests } = await renderApp('common/select-bank', { below: ['dealer/home'] });
  const chosen = opened(() => pickSupplier({ queryPool: true }));
  await user.click(await screen.findByText('山东果品合作社'));
  expect(await chosen).toMatchObject({ supplierName: '山东果品合作社' });
  await waitFor(() => expect(routes()).toEqual(['dealer/home', 'common/select-bank']));
  expect(requests.find(({ path }) => path.endsWith('supplier/find'))?.query).toMatchObject({ queryPool: 'true' });

  const left = [opened(() => pickSupplier()), opened(() => pickSuppliers())];
  act(() => navigationRef.reset({ index: 0, routes: [{ name: 'dealer/home' }] }));
  expect(await Promise.all(left)).toEqual([undefined, undefined]);
});

test('of a picker that reports each change the last choice counts', async () => {
  await renderApp('dealer/home');
  const chosen = opened(() => pickLastFrom<[string]>('common/select-bank'));
  const { onChange } = navigationRef.getCurrentRoute()!.params as { onChange: (choice: string) => void };
  onChange('as it was');
  onChange('changed');
  act(() => navigationRef.goBack());
  expect(await chosen).toEqual(['changed']);
});

test('a picker closes itself, and no screen that has opened above it', async () => {
  const value = [{ branchNum: 11, branchName: '人民路店' }];
  await renderApp('dealer/home');
  let take = () => {};
  const onChange = () => new Promise<void>((resolve) => (take = resolve));
  act(() => navigate('common/select-branches', { value, onChange }));
  await user.click((await screen.findAllByText('确定')).at(-1)!);
  act(() => navigate('common/select-bank'));
  take();
  await waitFor(() => expect(routes()).toEqual(['dealer/home', 'common/select-bank']));

  // The user has gone back before the callback has finished.
  const other = opened(() => pickBranches({ value }));
  act(() => navigationRef.goBack());
  expect(await other).toBeUndefined();
  expect(routes()).toEqual(['dealer/home', 'common/select-bank']);
});
