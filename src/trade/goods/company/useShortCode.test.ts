import { act, renderHook } from '@testing-library/react';
import { plainCodeOf, shortCodeOf, useShortCode } from '#/trade/goods/company/useShortCode';
import { answerWith, bindPlainSession } from '#test/wire';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a changed name gets its short code after a pause, an opened one keeps its own', async () => {
  bindPlainSession();
  const requests = answerWith(({ body }) => ({ body: { code: 0, result: `${JSON.parse(String(body)).text}-1` } }));
  const codes: string[] = [];
  const { rerender, result } = renderHook(
    ({ name, code }) => useShortCode(name, code, (made) => codes.push(made), plainCodeOf),
    { initialProps: { name: 'A', code: 'OWN' } },
  );
  const wait = () => act(() => jest.advanceTimersByTimeAsync(1500));
  await wait();
  expect(requests).toEqual([]);

  rerender({ name: 'AB', code: 'OWN' });
  rerender({ name: 'ABC', code: 'OWN' });
  await wait();
  expect(codes).toEqual(['ABC1']);

  rerender({ name: 'ABCD', code: 'OWN' });
  // A save at this point doesn't use the code of the earlier name.
  expect(await result.current()).toBe('ABCD1');
  rerender({ name: 'ABCD', code: 'TYPED' });
  expect(await result.current()).toBe('TYPED');
  await wait();
  expect(codes).toEqual(['ABC1']);
  // Goods, specs and units keep all characters.
  expect(await shortCodeOf('A')).toBe('A-1');
});
