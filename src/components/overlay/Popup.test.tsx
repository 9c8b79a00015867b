import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Pressable, Text } from 'react-native';
import { ModalNumberInput } from '#/components/input/ModalNumberInput';
import { ModalTextInput } from '#/components/input/ModalTextInput';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { Popover } from '#/components/overlay/Popover';
import { Popup } from '#/components/overlay/Popup';
import { DropDown } from '#/components/picker/DropDown';

const draw = (page: ReactNode) =>
  render(
    <>
      {page}
      <OverlayHost />
    </>,
  );
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('a sheet that only its cross closes', () => {
  const close = jest.fn();
  draw(<Popup visible closeIcon title="选择商品" maskClosable={false} onClose={close} />);
  expect(screen.getByRole('dialog', { name: '选择商品' })).toBeTruthy();
  expect(screen.queryByRole('button', { name: '关闭弹窗' })).toBeNull();
  press('关闭');
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(close).toHaveBeenCalledTimes(2);
});

test('a menu closes at a choice, and the line it was opened from hears nothing', async () => {
  const pressRow = jest.fn();
  const copy = jest.fn();
  draw(
    <Pressable onPress={pressRow}>
      <Popover
        aria-label="操作"
        overlay={
          <>
            <Popover.Item onPress={copy}>
              <Text>复制</Text>
            </Popover.Item>
            <Popover.Item>
              <Text>已作废</Text>
            </Popover.Item>
          </>
        }
      >
        <Text>…</Text>
      </Popover>
    </Pressable>,
  );
  press('操作');
  fireEvent.click(await screen.findByText('已作废'));
  fireEvent.click(screen.getByRole('menuitem', { name: '复制' }));
  expect(copy).toHaveBeenCalledTimes(1);
  expect(screen.queryByRole('menu')).toBeNull();
  expect(pressRow).not.toHaveBeenCalled();
});

describe('inputs that open a dialog', () => {
  const field = () => screen.getByRole('textbox');
  const type = (value: string) => fireEvent.change(field(), { target: { value } });
  const byKey = () => fireEvent.keyDown(field(), { key: 'Enter' });
  const confirm = () => press('确定');

  test.each([
    ['an untouched quantity', { value: 2 }, undefined, [2]],
    ['a typed quantity', { value: 2 }, '3.5', [3.5]],
    ['an emptied quantity', { value: 2 }, '', [0]],
    ['an emptied quantity that is required', { value: 2, required: true }, '', []],
  ])('%s', (_, props, typed, expected) => {
    for (const submit of [confirm, byKey]) {
      const reported: number[] = [];
      const { unmount } = draw(<ModalNumberInput {...props} onChangeText={(value) => reported.push(value)} />);
      press('输入数量 2');
      if (typed !== undefined) type(typed);
      submit();
      expect(reported).toEqual(expected);
      expect(screen.queryByRole('alertdialog')).toBeNull();
      unmount();
    }
  });

  test('a barcode starts from what its owner holds each time', () => {
    const report = jest.fn();
    draw(<ModalTextInput value="6901" onChangeText={report} />);
    press('输入条码 6901');
    type('');
    press('取消');
    press('输入条码 6901');
    expect(screen.getByDisplayValue('6901')).toBeTruthy();
    type('');
    confirm();
    expect(report.mock.calls).toEqual([['']]);
  });

  test('a fixed one opens nothing', () => {
    draw(<ModalTextInput value="" placeholder="未填写" editable={false} />);
    fireEvent.click(screen.getByText('未填写'));
    expect(screen.queryByRole('alertdialog')).toBeNull();
  });
});

test('a unit without choices offers itself', async () => {
  const change = jest.fn();
  draw(<DropDown value={['箱']} data={[]} onChange={change} />);
  press('箱');
  await act(async () => press('确定'));
  expect(change).toHaveBeenCalledWith(['箱']);
});
