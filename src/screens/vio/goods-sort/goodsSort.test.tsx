import { act, screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shown = () => screen.getAllByText(/苹果\d0#$/).map(({ textContent }) => textContent);

test('goods are moved, saved as they stand, and put back by price', async () => {
  const { requests } = await renderApp('vio/goods-sort/list', { user: { branchNum: 11 } });
  await press('苹果');
  await waitFor(() => expect(shown()[0]).toBe('红富士苹果70#'));
  const save = () => screen.getByRole('button', { name: '保存' });
  await press('下移');
  expect(shown().slice(0, 2)).toEqual(['红富士苹果80#', '红富士苹果70#']);
  await press('上移');
  expect(save().getAttribute('aria-disabled')).toBe('true');

  await press('置底');
  await press('梨');
  await answer('有未保存数据，更改类别将清除，是否继续？', '取消');
  await pressButton('保存');
  await screen.findByText('操作成功');
  const sent = requests.find(({ path }) => path.endsWith('updateItemSequence/11'))!;
  const sequence = sent.body as { itemNum: number; itemSequence: number }[];
  expect(sequence.map(({ itemSequence }) => itemSequence)).toEqual(sequence.map((_, index) => index + 1));
  expect([sequence[0]!.itemNum, sequence.at(-1)!.itemNum]).toEqual([1002, 1001]);

  await pressButton('筛选');
  await press('标准售价升序');
  await pressButton('确定');
  await answer('请确认是否按标准售价升序排序?');
  await waitFor(() => {
    const prices = screen.getAllByText(/元\/公斤$/).map(({ textContent }) => Number.parseFloat(textContent!));
    expect(prices).toEqual([...prices].sort((a, b) => a - b));
  });
});

test('the first category to answer late leaves the chosen one and its moves', async () => {
  const backOffice = createBackOffice();
  let answerFirst = () => {};
  const until = new Promise<void>((resolve) => {
    answerFirst = resolve;
  });
  backOffice.faults.push({ path: 'itemCategoryCode/010101/', until, times: 1 });
  await renderApp('vio/goods-sort/list', { user: { branchNum: 11 }, backOffice });
  await press('梨');
  const names = () => screen.getAllByText(/梨/).map(({ textContent }) => textContent);
  await press('置底');
  const arranged = names();
  await act(async () => answerFirst());
  expect(names()).toEqual(arranged);
  expect(screen.getByRole('button', { name: '保存' }).getAttribute('aria-disabled')).not.toBe('true');
});
