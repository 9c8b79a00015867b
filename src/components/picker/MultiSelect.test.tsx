import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { OverlayHost } from '#/components/overlay/overlayHost';
import type { ItemOption } from '#/components/picker/ChoicePage';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { Select } from '#/components/picker/Select';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

const [one, two, three] = [
  { value: 1, label: '甲店' },
  { value: 2, label: '乙店' },
  { value: 3, label: '丙仓' },
] as const;
const options: readonly ItemOption[] = [one, two, three];
const load = jest.fn(async (_: object) => options);

/** A picker screen as its caller opens it. What happens is noted in order. */
async function open(
  Screen: ReturnType<typeof MultiSelect.create<ItemOption>> | ReturnType<typeof Select.create>,
  params: object,
) {
  const events: unknown[] = [];
  const navigation = {
    getState: () => ({ key: 'stack', routes: [{ key: 'caller' }, { key: 'picker' }] }),
    dispatch: ({ source }: { source: string }) => events.push(`${source} closes`),
  } as unknown as ScreenNavigation;
  const onChange = (choice: unknown) => events.push(choice);
  const route = { key: 'picker', name: 'picker', params: { ...params, onChange } as never };
  const { unmount } = render(
    <>
      <Screen navigation={navigation} route={route} />
      <OverlayHost />
    </>,
  );
  await act(async () => {});
  return { events, unmount };
}

const press = (name: string) => fireEvent.click(screen.getByText(name));
async function search(text: string) {
  jest.useFakeTimers();
  fireEvent.change(screen.getByRole('textbox'), { target: { value: text } });
  act(() => void jest.advanceTimersByTime(300));
  jest.useRealTimers();
}
const ticked = () =>
  ['checkbox', 'radio']
    .flatMap((role) => screen.queryAllByRole(role, { checked: true }))
    .map(({ textContent }) => textContent);

test('several items are reported in the order in which they were chosen, after going back', async () => {
  const { events } = await open(MultiSelect.create(load), { value: [three], branchNum: 7 });
  expect(load).toHaveBeenCalledWith({ branchNum: 7 });
  press('乙店');
  press('甲店');
  press('乙店');
  press('乙店');
  press('确定');
  expect(events).toEqual(['picker closes', [three, one, two]]);
});

test('"全选" means what the search shows', async () => {
  const { events } = await open(MultiSelect.create(load), { value: [three] });
  await search('店');
  press('全选');
  press('确定');
  expect(events).toEqual(['picker closes', [one, two]]);

  press('全选');
  press('确定');
  expect(events.at(-1)).toEqual([]);

  await search('没有');
  expect(ticked()).toEqual([]);
});

test('"全选" keeps what the chosen ones hold beside the list', async () => {
  const counted = { ...two, quantity: 5 };
  const { events } = await open(MultiSelect.create(load), { value: [counted] });
  press('全选');
  press('确定');
  expect(events).toEqual(['picker closes', [one, counted, three]]);
});

test('one item of several, or none', async () => {
  const { events } = await open(MultiSelect.create(load), { multiple: false });
  press('确定');
  press('甲店');
  press('乙店');
  expect(ticked()).toEqual(['乙店']);
  press('确定');
  expect(events).toEqual(['picker closes', [], 'picker closes', [two]]);
});

test('what may not be changed is only shown', async () => {
  const { events } = await open(MultiSelect.create(load), { value: [two], editable: false });
  for (const name of ['甲店', '全选', '确定']) press(name);
  expect(ticked()).toEqual(['乙店']);
  expect(events).toEqual([]);
});

test('exactly one: nothing is confirmed before it is chosen, and a number is not its text', async () => {
  const { events } = await open(Select.create(load), { value: undefined });
  press('确定');
  expect(events).toEqual([]);
  press('乙店');
  press('确定');
  expect(events).toEqual(['picker closes', two]);
});

test('keys are compared as they are', async () => {
  await open(Select.create(load), { value: { value: '1', label: '甲店' } });
  expect(ticked()).toEqual([]);
});

test('a list that can’t be loaded says so', async () => {
  for (const Screen of [MultiSelect.create<ItemOption>(fail), Select.create(fail)]) {
    const { unmount } = await open(Screen, {});
    await waitFor(() => expect(screen.getByText('没有权限')).toBeTruthy());
    unmount();
  }
});

test('"全选" keeps the choice while there is no list', async () => {
  const { events } = await open(MultiSelect.create<ItemOption>(fail), { value: [two] });
  press('全选');
  fireEvent.click(screen.getAllByText('确定')[0]!);
  expect(events).toEqual(['picker closes', [two]]);
});

async function fail(): Promise<never> {
  throw new Error('没有权限');
}
