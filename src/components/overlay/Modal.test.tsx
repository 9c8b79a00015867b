import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Text, TextInput, View } from 'react-native';
import { askText, choose, confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { ModalView } from '#/components/overlay/ModalView';
import { OverlayHost } from '#/components/overlay/overlayHost';

const draw = (page?: ReactNode) =>
  render(
    <>
      <main>{page}</main>
      <OverlayHost />
    </>,
  );
const wait = (time = 350) => act(() => jest.advanceTimersByTimeAsync(time));
const open = async (show: () => void) => {
  act(show);
  await wait();
};
const dialogs = () => screen.queryAllByRole('alertdialog').map((dialog) => dialog.getAttribute('aria-label'));
const press = (name: string) => fireEvent.click(screen.getAllByRole('button', { name }).at(-1)!);
const pressBack = () => fireEvent.keyDown(document.activeElement!, { key: 'Escape' });

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('errors that come together show one dialog, later ones show again', async () => {
  draw();
  await open(() => {
    Modal.error('网络连接失败');
    Modal.error('网络连接失败');
  });
  expect(dialogs()).toEqual(['提示 网络连接失败']);

  press('确定');
  act(() => Modal.error('保存失败', '单据已审核'));
  await wait();
  expect(dialogs()).toEqual(['保存失败 单据已审核']);
});

test('a question of type error is asked, and answered, above an open error', async () => {
  draw();
  const answered = jest.fn();
  await open(() => {
    Modal.error('网络连接失败');
    void confirm('是否重新付款?', { type: 'error' }).then(answered);
  });
  press('取消');
  await wait();
  expect(answered).toHaveBeenCalledWith(false);
});

test('an error met by the pressed action itself is shown', async () => {
  draw();
  await open(() =>
    Modal.alert('提示', '上传失败', [{ text: '重试', onPress: () => Modal.error('又失败了') }], 'error'),
  );
  press('重试');
  await wait();
  expect(dialogs()).toEqual(['提示 又失败了']);
});

test('closing an earlier dialog leaves the error on top remembered', async () => {
  draw();
  await open(() => Modal.alert('提示', '有新版本', [{ text: '知道了' }]));
  await open(() => Modal.error('网络连接失败'));
  press('知道了');
  await open(() => Modal.error('网络连接失败'));
  expect(dialogs()).toEqual(['提示 网络连接失败']);
});

test('a press asks first, acts, and reports the closing', async () => {
  const calls: string[] = [];
  let ready = false;
  draw();
  await open(() =>
    Modal.alert(
      '提示',
      '提交单据',
      [
        { text: '取消' },
        {
          text: '提交',
          beforeClose: () => {
            calls.push('beforeClose');
            return ready;
          },
          onPress: () => calls.push('onPress'),
        },
      ],
      'submit',
      { onClose: () => calls.push('onClose'), maskClosable: false },
    ),
  );
  pressBack();
  press('提交');
  expect(calls).toEqual(['beforeClose']);
  ready = true;
  press('提交');
  expect(calls).toEqual(['beforeClose', 'beforeClose', 'onPress', 'onClose']);
  await wait();
  expect(dialogs()).toEqual([]);
});

test.each([
  ['确定', () => press('确定'), true],
  ['取消', () => press('取消'), false],
  ['the mask', () => press('关闭弹窗'), false],
  ['the back key', pressBack, false],
])('confirm is answered by %s', async (_, answer, expected) => {
  draw();
  let asked: Promise<boolean> | undefined;
  await open(() => {
    asked = confirm('请确认是否保存?');
  });
  answer();
  expect(await asked).toBe(expected);
});

test('choose answers the value of the pressed option, or nothing', async () => {
  draw();
  const options = [
    { label: '总部仓', value: 7 },
    { label: '冷链仓', value: 9 },
  ];
  const answers: Promise<number | undefined>[] = [];
  const ask = () => answers.push(choose('选择调入仓库', options));
  await open(ask);
  press('冷链仓');
  await wait();
  await open(ask);
  press('取消');
  expect(await Promise.all(answers)).toEqual([9, undefined]);
  await wait();
  expect(screen.queryByRole('dialog')).toBeNull();
});

describe('prompt', () => {
  const field = () => screen.getByRole<HTMLInputElement>('textbox');
  const byKey = () => fireEvent.keyDown(field(), { key: 'Enter' });
  const byButton = () => press('确定');

  test.each([
    ['a changed text', { defaultValue: '5' }, '6', ['6']],
    ['an untouched text is not reported', { defaultValue: '5' }, undefined, []],
    ['unless asked for', { defaultValue: '5', defaultAllowCallback: true }, undefined, ['5']],
    ['an empty text that may be empty', {}, undefined, ['']],
  ])('%s', async (_, options, typed, reported) => {
    draw();
    for (const submit of [byButton, byKey]) {
      const texts: string[] = [];
      await open(() => Modal.prompt('数量', (text) => texts.push(text), options));
      if (typed) fireEvent.change(field(), { target: { value: typed } });
      submit();
      await wait();
      expect(texts).toEqual(reported);
      expect(dialogs()).toEqual([]);
    }
  });

  test('stays open while a required text is missing, and takes ten characters', async () => {
    draw();
    await open(() => Modal.prompt('备注', () => {}, { required: true, requiredMsg: '备注不能为空' }));
    expect(field().maxLength).toBe(10);
    byKey();
    await wait();
    expect(dialogs()).toEqual(['备注', '提示 备注不能为空']);
  });

  test('a question for a text stays open until the text will do, and has no answer when it is left', async () => {
    draw();
    let answer!: Promise<string | undefined>;
    const ask = () => {
      answer = askText('运单号', { refuse: (text) => (text.length < 3 ? '运单号太短' : undefined) });
    };
    await open(ask);
    fireEvent.change(field(), { target: { value: '12' } });
    byKey();
    await wait();
    expect(dialogs()).toEqual(['运单号', '提示 运单号太短']);
    press('确定');
    await wait();
    fireEvent.change(field(), { target: { value: '123' } });
    byKey();
    expect(await answer).toBe('123');
    await wait();
    await open(ask);
    press('取消');
    await wait();
    expect(await answer).toBeUndefined();
    await open(ask);
    fireEvent.change(field(), { target: { value: '1234' } });
    pressBack();
    await wait();
    expect(await answer).toBeUndefined();
  });
});

test('an open dialog keeps the keyboard from the screen and gives the focus back', async () => {
  draw(<TextInput aria-label="条码" />);
  const field = screen.getByLabelText('条码');
  const page = field.closest('main')!;
  act(() => field.focus());

  await open(() => Modal.alert('提示', '删除？', [{ text: '取消' }, { text: '删除' }]));
  expect(document.activeElement).toBe(screen.getByRole('button', { name: '删除' }));
  await open(() => Modal.error('网络连接失败'));
  press('确定');
  await wait();
  expect(page.hasAttribute('inert')).toBe(true);

  press('取消');
  expect(page.hasAttribute('inert')).toBe(false);
  expect(document.activeElement).toBe(field);
});

test('a panel within a screen keeps the keyboard from what it hides', () => {
  render(
    <View>
      <Text>单据</Text>
      <ModalView visible mountContainer="parent" />
    </View>,
  );
  expect(screen.getByText('单据').hasAttribute('inert')).toBe(true);
});

test('a panel reports where it arrives, and is not there while nobody opens it', () => {
  const ends: boolean[] = [];
  const panel = (visible?: boolean) => (
    <>
      <ModalView visible={visible} onAnimationEnd={(opened) => ends.push(opened)}>
        <Text>过滤条件</Text>
      </ModalView>
      <OverlayHost />
    </>
  );
  const { rerender } = render(panel());
  const seen = [undefined, true, false].map((visible) => {
    rerender(panel(visible));
    return !!screen.queryByText('过滤条件');
  });
  expect([seen, ends]).toEqual([
    [false, true, false],
    [true, false],
  ]);
});
