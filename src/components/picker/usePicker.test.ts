import { act, renderHook } from '@testing-library/react';
import { usePicker } from '#/components/picker/usePicker';

test('a choice goes to the handler of that moment, and to nobody when there is none or the form has closed', async () => {
  const answers: ((picked: string | undefined) => void)[] = [];
  const pick = () => new Promise<string | undefined>((resolve) => answers.push(resolve));
  const heard: unknown[] = [];
  const { result, rerender, unmount } = renderHook(
    ({ quantity }) => usePicker(pick, (supplier) => heard.push([quantity, supplier])),
    { initialProps: { quantity: 1 } },
  );
  const choose = result.current;
  for (let times = 0; times < 3; times += 1) void choose();
  rerender({ quantity: 5 });
  await act(async () => answers[0]!('山东果品'));
  await act(async () => answers[1]!(undefined));
  unmount();
  await act(async () => answers[2]!('海丰水产'));
  expect(heard).toEqual([[5, '山东果品']]);
});
