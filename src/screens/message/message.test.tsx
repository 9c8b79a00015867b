import { fireEvent, screen, waitFor } from '@testing-library/react';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { MESSAGES_UPDATED } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';
import type { MessageBoard } from '#/trade/message/messages';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const thread = () => screen.findByTitle<HTMLIFrameElement>('内容');

const copy = {
  messageBoardId: 'L9',
  messageBoardDetailNum: 1,
  appUserNum: 7001,
  messageCategory: '留言箱',
  messageReceiver: '陈晨',
  messageReceiverBranch: '总部',
  systemBookCode: '10001',
};
const mail: MessageBoard = {
  messageBoardId: 'L9',
  messageBoardRefId: 'L7',
  messageBoardSubject: 'RE:盘点',
  messageBoardSender: '小林 <b>',
  messageBoardCreateTime: '2026-05-01 08:00:00',
  messageBoardContent: '<p>差 <i>3</i> 板</p>',
  appUserNum: 7002,
  systemBookCode: '10001',
  messageBoardDetails: [copy],
};

describe('the message box', () => {
  test('opens a message with its thread, and marks it read', async () => {
    const { requests } = await renderApp('message/list');
    const subject = await screen.findByText('明天的带鱼少到两箱');
    expect(requests.find(({ path }) => path.endsWith('/messageBoard/find'))?.query).toMatchObject({
      messageCategory: '留言箱,系统留言,收藏夹,已发留言',
      appUserNum: '7001',
      dateStart: expect.stringMatching(/ 00:00:00$/),
      offset: '0',
      limit: '15',
      dateType: '发送时间',
      queryField: '',
    });
    const unread = screen.getAllByLabelText('未读').length;

    fireEvent.click(subject);
    expect((await thread()).srcdoc).toContain('供应商说船晚了');
    await waitFor(() => expect(screen.getAllByLabelText('未读')).toHaveLength(unread - 1));
    expect(requests.find(({ path }) => path.endsWith('/messageBoard/read'))?.query).toMatchObject({
      appUserNum: '7002',
      receiverUserNum: '7001',
    });
    expect(requests.find(({ path }) => path.endsWith('/markRead'))?.body).toMatchObject({
      messageReceiver: '陈晨',
      messageReadTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    });
  });

  test('a message with gaps stands in the list, and opens', async () => {
    const backOffice = createBackOffice();
    const { world } = backOffice;
    const gaps = { messageBoardDetails: null, messageBoardSender: null, messageBoardContent: null };
    backOffice.faults.push({
      path: 'messageBoard/',
      reply: { code: 0, content: [{ ...world.messages[0]!, messageBoardSubject: '只有标题', ...gaps }] },
    });
    await renderApp('message/list', { backOffice });
    fireEvent.click(await screen.findByText('只有标题'));
    expect((await thread()).srcdoc).toContain('回复人：</span>');
    expect((await thread()).srcdoc).not.toMatch(/null|undefined/);
  });

  test('a thread that comes late does not open over another screen', async () => {
    const { requests } = await renderApp('message/list');
    fireEvent.click(await screen.findByText('明天的带鱼少到两箱'));
    navigate('homepage/about');
    await waitFor(() => expect(requests.some(({ path }) => path.endsWith('/messageBoard/read'))).toBe(true));
    await waitFor(() => expect(screen.queryByText('加载中')).toBeNull());
    expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/about');
  });

  test('narrows by what is typed and chosen, and loads again when messages come', async () => {
    const { requests } = await renderApp('message/list', { user: { userType: 'WHOLESALEUSER' } });
    const finds = () => requests.filter(({ path }) => path.endsWith('/messageBoard/find')).map(({ query }) => query);
    await waitFor(() => expect(finds()).toHaveLength(1));
    expect(finds()[0]).toMatchObject({ wholesaleUserId: '7001' });

    fireEvent.change(await screen.findByPlaceholderText('输入留言主题、发件人查询'), { target: { value: '带鱼' } });
    await waitFor(() => expect(finds()[1]).toMatchObject({ queryField: '带鱼' }));
    await press('筛选');
    fireEvent.click(await screen.findByRole('radio', { name: '未读' }));
    await press('确定');
    await waitFor(() => expect(finds()[2]).toMatchObject({ readFlag: 'false' }));
    await press('筛选');
    await press('重置');
    await waitFor(() => expect(finds()[3]).not.toHaveProperty('readFlag'));
    expect(finds()[3]!.dateStart! > finds()[0]!.dateStart!).toBe(true);

    deviceEvents.emit(MESSAGES_UPDATED);
    await waitFor(() => expect(finds()).toHaveLength(5));
  });

  test('only those who may write see "新增"', async () => {
    const { unmount } = await renderApp('message/list', { user: { privileges: [] } });
    await screen.findByText('明天的带鱼少到两箱');
    expect(screen.queryByRole('button', { name: '新增' })).toBeNull();
    unmount();
    await renderApp('message/list', { user: { privileges: ['留言编辑'] } });
    expect(await screen.findByRole('button', { name: '新增' })).toBeTruthy();
  });
});

describe('a thread', () => {
  const field = () => screen.findByPlaceholderText<HTMLTextAreaElement>('写回复');
  const reply = async (text: string) => {
    fireEvent.change(await field(), { target: { value: text } });
    await press('确定');
  };

  test('shows names as they are written, and puts a reply first', async () => {
    const { requests } = await renderApp('message/detail', { params: { mails: [mail], mail } });
    expect((await thread()).srcdoc).toContain('回复人：小林 &#60;b&#62;');
    expect((await thread()).srcdoc).toContain('<p>差 <i>3</i> 板</p>');

    await reply('<img src=x onerror=alert(1)>\n好');
    const content = '&#60;img src=x onerror=alert(1)&#62;<br>好';
    await waitFor(async () =>
      expect((await thread()).srcdoc).toMatch(new RegExp(`陈晨[^]*${content.replace(/[()]/g, '\\$&')}[^]*小林`)),
    );
    expect(requests.find(({ path }) => path.endsWith('/messageBoard/save'))?.body).toMatchObject({
      messageBoardId: '',
      messageBoardRefId: 'L7',
      messageBoardSubject: 'RE:RE:盘点',
      messageBoardContent: content,
      messageBoardDetails: [{ appUserNum: 7002, messageReceiver: '小林 <b>', messageCategory: '留言箱' }],
    });
    expect((await field()).value).toBe('');
  });

  test('an answer to one’s own message goes to everybody who received it', async () => {
    const received = [7002, 7003].map((appUserNum) => ({ ...copy, appUserNum, messageReceiver: `用户${appUserNum}` }));
    const own = {
      ...mail,
      appUserNum: 7001,
      messageBoardDetails: [{ ...copy, messageCategory: '已发留言' }, ...received],
    };
    const { requests } = await renderApp('message/detail', { params: { mails: [own], mail: own } });
    await reply('补充一点');
    await waitFor(() =>
      expect(requests.find(({ path }) => path.endsWith('/messageBoard/save'))?.body).toMatchObject({
        messageBoardDetails: [
          { messageBoardDetailNum: 1, appUserNum: 7002, messageReceiver: '用户7002' },
          { messageBoardDetailNum: 2, appUserNum: 7003, messageReceiver: '用户7003' },
        ],
      }),
    );
  });

  test('shows the pictures that were sent with a message', async () => {
    const backOffice = createBackOffice();
    const picture = { systemImageId: 1, systemImageUrl: 'https://img.example/a.jpg?x=1&y=2' };
    backOffice.world.pictures.push({ ...picture, kind: 'message_image', refBill: 'L9' });
    backOffice.faults.push({ path: 'systemImage/find', drop: 'request', times: 1 });
    await renderApp('message/detail', { backOffice, params: { mails: [mail], mail } });
    await answer('网络连接异常，请检查网络', '重试');
    await waitFor(async () =>
      expect((await thread()).srcdoc).toContain('<img src="https://img.example/a.jpg?x=1&#38;y=2">'),
    );
  });

  test('a reply that was not sent comes back into the field', async () => {
    const { backOffice } = await renderApp('message/detail', { params: { mails: [mail], mail } });
    backOffice.faults.push({ path: 'messageBoard/save', reply: { code: 1, msg: '留言失败' } });
    await reply('收到');
    expect(await screen.findByText('留言失败')).toBeTruthy();
    expect((await field()).value).toBe('收到');
    expect((await thread()).srcdoc).not.toContain('收到');
  });

  test('a reply that is only typed is not lost by the way back', async () => {
    await renderApp('message/detail', { below: ['message/list'], params: { mails: [mail], mail } });
    fireEvent.change(await field(), { target: { value: '收到' } });
    await pressButton('返回');
    await answer('有未保存数据，是否退出？', '取消');
    expect((await field()).value).toBe('收到');
    await press('确定');
    await waitFor(async () => expect((await thread()).srcdoc).toContain('收到'));
    await pressButton('返回');
    await arriveAt('message/list');
  });

  test.each<[string, object, object]>([
    ['a system message', {}, { messageBoardDetails: [{ ...copy, messageCategory: '系统留言' }] }],
    ['a notice that came by push', {}, { messageBoardDetails: copy }],
    ['what a wholesale client reads', { userType: 'WHOLESALEUSER' }, {}],
  ])('%s takes no reply', async (_, user, changes) => {
    await renderApp('message/detail', { user, params: { mails: [mail], mail: { ...mail, ...changes } } });
    await thread();
    expect(screen.queryByPlaceholderText('写回复')).toBeNull();
  });
});

describe('choosing who gets a message', () => {
  const shown = () => screen.queryAllByText(/ · /).map(({ textContent }) => textContent);
  const lin = { appUserNum: 7002, appUserName: '小林' };

  test('finds by role, chooses all that are shown, and hands them over', async () => {
    const onChange = jest.fn();
    await renderApp('message/new-users', { below: ['dealer/home'], params: { value: [lin], onChange } });
    const all = await screen.findByRole('checkbox', { name: '全选' });
    await waitFor(() => expect(shown().length).toBeGreaterThan(3));
    expect(screen.getByText('已选：1')).toBeTruthy();

    fireEvent.change(screen.getByPlaceholderText(/输入用户名称/), { target: { value: '店长' } });
    await waitFor(() => expect(shown().every((row) => row?.includes('店长'))).toBe(true));
    const found = shown().length;
    fireEvent.click(all);
    expect(screen.getByText(`已选：${found}`)).toBeTruthy();
    await press('确定');
    expect(onChange.mock.calls[0]![0]).toHaveLength(found);
    expect(onChange.mock.calls[0]![0]).not.toContainEqual(expect.objectContaining(lin));
    expect(navigationRef.getCurrentRoute()?.name).toBe('dealer/home');
  });

  test('keeps the choice when the users can’t be loaded', async () => {
    const onChange = jest.fn();
    const { backOffice } = await renderApp('dealer/home');
    backOffice.faults.push({ path: 'appUser/find', reply: { code: 1, msg: '没有权限' } });
    navigate('message/new-users', { value: [lin], onChange });
    expect(await screen.findByText('没有权限')).toBeTruthy();
    fireEvent.click(screen.getByRole('checkbox', { name: '全选' }));
    await press('确定');
    expect(onChange).toHaveBeenCalledWith([lin]);
  });
});
