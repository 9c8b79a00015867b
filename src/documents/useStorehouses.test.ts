import { act, renderHook, waitFor } from '@testing-library/react';
import { useStorehouses } from '#/documents/useStorehouses';
import { answerWith, bindPlainSession } from '#test/wire';

const storehouse = (storehouseNum: number) => ({
  storehouseNum,
  storehouseName: `S${storehouseNum}`,
  storehouseActived: true,
});

test('a new branch brings its own storehouses, and until then there is none to choose', async () => {
  bindPlainSession({ user: { branchNum: 1 } });
  answerWith(({ url }) => ({
    body: { code: 0, content: url.includes('branchNum/1') ? [11, 12].map(storehouse) : [] },
  }));
  const { result, rerender } = renderHook(({ branch }) => useStorehouses(branch, 12), { initialProps: { branch: 1 } });
  await waitFor(() => expect(result.current.chosen?.storehouseNum).toBe(12));
  act(() => result.current.picker.onChange(11));
  expect(result.current.chosen?.storehouseNum).toBe(11);

  rerender({ branch: 2 });
  expect(result.current).toMatchObject({ chosen: undefined, picker: { data: [] } });
  await act(async () => {});
  expect(result.current.chosen).toBeUndefined();
});
