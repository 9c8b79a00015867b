import AsyncStorage from '@react-native-async-storage/async-storage';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { chooseFromAlbum, type PickedFile } from '#/devices/pictures/takeFiles';
import type { Draft } from '#/screens/message/useDraft';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, pressButton, shownRoute } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ takePhoto: jest.fn(), chooseFromAlbum: jest.fn() }));

// Browsers read a chosen file by its address.
beforeAll(() =>
  Object.assign(globalThis, { fetch: async () => ({ ok: true, blob: async () => new Blob(['picture']) }) }),
);

const fill = async (name: string, text: string) =>
  fireEvent.change(await screen.findByRole('textbox', { name }), { target: { value: text } });
const stored = async () => JSON.parse((await AsyncStorage.getItem('message/edit')) ?? 'null');

const lin = { appUserNum: 7002, appUserName: '小林', branchName: '人民路店' };
const gone = { appUserNum: 1, appUserName: '老周' };
const picture = {
  id: 'p1',
  url: 'data:image/png;base64,AA==',
  deleted: false,
  local: { width: 1, height: 1, name: 'p1.png', mime: 'image/png' },
};
const draft: Draft = { users: [gone, lin], images: [picture], topic: '盘点', content: '七点 <集合>\n带枪' };

/** Opens the screen with an unfinished message. */
async function open(left: Partial<Draft> | undefined, backOffice = createBackOffice()) {
  const app = await renderApp('homepage/about', { backOffice });
  if (left) await AsyncStorage.setItem('message/edit', JSON.stringify(left));
  navigate('message/edit');
  await screen.findByRole('textbox', { name: '正文' });
  return app;
}

test('what is missing is said one after the other', async () => {
  await open(undefined);
  const complain = async (text: string) => {
    await pressButton('发送');
    expect(await screen.findByText(text)).toBeTruthy();
    fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
    await waitFor(() => expect(screen.queryByText(text)).toBeNull());
  };
  await complain('请选择接收人');
  fireEvent.click(screen.getByText('接收人'));
  fireEvent.click(await screen.findByText('小林'));
  await pressButton('确定');
  await complain('请填写主题');
  await fill('主题', '盘点');
  await complain('请填写正文');
});

test('a message that was left comes back, and goes out with its pictures', async () => {
  const { backOffice, requests } = await open(draft);
  expect(await screen.findByText('小林')).toBeTruthy();
  await pressButton('发送');
  expect(await screen.findByText('请确认是否发送留言?')).toBeTruthy();
  await pressButton('确定');
  expect(await screen.findByText('发送成功')).toBeTruthy();
  expect(requests.find(({ path }) => path.endsWith('/messageBoard/save'))?.body).toEqual({
    appUserNum: 7001,
    messageBoardContent: '七点 &#60;集合&#62;<br>带枪',
    messageBoardCreateTime: expect.any(String),
    messageBoardSender: '陈晨',
    messageBoardSubject: '盘点',
    systemBookCode: '10001',
    messageBoardDetails: [
      {
        messageBoardDetailNum: 1,
        appUserNum: 7002,
        messageCategory: '留言箱',
        messageReceiver: '小林',
        messageReceiverBranch: '人民路店',
        systemBookCode: '10001',
      },
    ],
  });
  const refBill = backOffice.world.messages[0]!.messageBoardId;
  expect(backOffice.world.pictures).toMatchObject([{ kind: 'message_image', refBill }]);
  await waitFor(() => expect(shownRoute()).toBe('homepage/about'));
  expect(await stored()).toBeNull();
});

test('a list of users that fails costs nobody the message', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'appUser/find', status: 500 });
  await open(draft, backOffice);
  expect(await screen.findByText('老周,小林')).toBeTruthy();
  expect(screen.getByDisplayValue('盘点')).toBeTruthy();
});

test.each<[string, string, object]>([
  ['were refused', 'systemImageUploads', { code: 1, msg: '空间不足' }],
  ['had no message to belong to', 'messageBoard/save', { code: 0 }],
])('pictures that %s are reported', async (_, path, reply) => {
  // Each new picture has an id of its own, by which the app finds the stored ones.
  const { backOffice } = await open({ ...draft, users: [lin], images: [{ ...picture, id: path }] });
  backOffice.faults.push({ path, reply });
  await pressButton('发送');
  await pressButton('确定');
  expect(await screen.findByText('图片上传失败')).toBeTruthy();
  expect(screen.queryByText('发送成功')).toBeNull();
});

test('a message that can’t be sent stays, on the screen and on the device', async () => {
  const { backOffice } = await open({ ...draft, users: [lin] });
  backOffice.faults.push({ path: 'messageBoard/save', reply: { code: 1, msg: '服务繁忙' } });
  await pressButton('发送');
  await pressButton('确定');
  expect(await screen.findByText('服务繁忙')).toBeTruthy();
  expect(shownRoute()).toBe('message/edit');
  expect(screen.getByDisplayValue('盘点')).toBeTruthy();
  expect(await stored()).toMatchObject({ topic: '盘点' });
});

test('a message whose reply was lost is found among those that were sent, and gets its pictures', async () => {
  const { backOffice } = await open({ ...draft, users: [lin], images: [{ ...picture, id: 'lost' }] });
  const { messages, pictures } = backOffice.world;
  const before = messages.length;
  backOffice.faults.push({ path: 'messageBoard/save', drop: 'reply', times: 1 });
  await press('发送');
  await answer('请确认是否发送留言?');
  expect(await screen.findByText('发送成功')).toBeTruthy();
  expect(messages).toHaveLength(before + 1);
  expect(pictures).toMatchObject([{ kind: 'message_image', refBill: messages[0]!.messageBoardId }]);
});

test('what was typed last is kept when the screen closes, and three pictures at most', async () => {
  const file = (path: string): PickedFile => ({ path, size: 1, width: 4, height: 3, mime: 'image/jpeg' });
  await open({ images: ['a', 'b'].map((url) => ({ ...picture, id: url, url })) });
  jest.mocked(chooseFromAlbum).mockResolvedValue([file('c'), file('blob:http://app/d')]);
  await pressButton('添加图片');
  fireEvent.click(await screen.findByText('从相册中选择'));
  await waitFor(() => expect(screen.getAllByRole('button', { name: /^移除/ })).toHaveLength(3));
  await fill('正文', '马上');
  navigationRef.goBack();
  await waitFor(async () => expect(await stored()).toMatchObject({ content: '马上' }));
  // After a reload the address of a chosen file is invalid, but its content is stored.
  expect((await stored()).images.map(({ url }: { url: string }) => url)).toEqual([
    'b',
    'c',
    `data:application/octet-stream;base64,${btoa('picture')}`,
  ]);
});
