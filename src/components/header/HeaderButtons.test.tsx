import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { HeaderClear } from '#/components/header/HeaderClear';
import { HeaderLeave } from '#/components/header/HeaderLeave';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderRight } from '#/components/header/HeaderRight';
import { OverlayHost } from '#/components/overlay/overlayHost';

const show = (button: ReactNode) =>
  render(
    <>
      {button}
      <OverlayHost />
    </>,
  );
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
const closed = () => waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());

test('leaving asks only when something would be lost', async () => {
  const steps: string[] = [];
  const leave = (amount: number) => (
    <HeaderLeave amount={amount} onPress={() => steps.push('back')} clear={() => steps.push('clear')} />
  );
  const { unmount } = show(leave(0));
  await press('返回');
  expect(steps.splice(0)).toEqual(['back', 'clear']);
  unmount();

  show(leave(3));
  await press('返回');
  await press('取消');
  await closed();
  expect(steps).toEqual([]);
  await press('返回');
  await press('确认');
  expect(steps).toEqual(['back', 'clear']);
});

test('clearing asks first, and is not offered for nothing', async () => {
  const clear = jest.fn();
  const { unmount } = show(<HeaderClear amount={0} clear={clear} />);
  expect(screen.queryByRole('button')).toBeNull();
  unmount();

  show(<HeaderClear amount={2} clear={clear} />);
  await press('清空');
  expect(clear).not.toHaveBeenCalled();
  await press('确定');
  expect(clear).toHaveBeenCalledTimes(1);
});

test('badges show what there is', () => {
  show(
    <>
      <HeaderRight amount={0} />
      <HeaderRight amount={12} />
      <HeaderRight amount={7} showAmount={false} />
      <HeaderOrder amount={0} onPress={() => {}} />
      <HeaderAdd icon text="添加商品" onPress={() => {}} />
    </>,
  );
  expect(['0', '12', '7'].map((count) => !!screen.queryByText(count))).toEqual([false, true, false]);
  expect(screen.queryByRole('status')).toBeNull();
  expect(screen.queryByText('添加商品')).toBeNull();
  expect(screen.getByRole('button', { name: '添加商品' })).toBeTruthy();
});
