import { fireEvent, screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('shows how to reach the service, and gives it a tab on the home page or takes it away', async () => {
  const { store } = await renderApp('homepage/contact');
  await screen.findByRole('img', { name: '客服二维码' });
  await screen.findByRole('button', { name: '4000000000' });
  expect(screen.getAllByRole('heading').map(({ textContent }) => textContent)).toEqual(['联系客服']);

  const isShown = () => store.getState().preferences.showContact;
  await pressButton('设置');
  fireEvent.click(await screen.findByRole('switch', { name: '首页导航是否显示在线客服' }));
  expect(isShown()).toBe(false);
  await pressButton('确定');
  expect(isShown()).toBe(true);

  await waitFor(() => expect(screen.queryByRole('switch')).toBeNull());
  await pressButton('设置');
  expect(await screen.findByRole('switch')).toHaveProperty('checked', true);
  await pressButton('重置');
  expect(isShown()).toBe(false);
});

test('without an answer there is still the chat, which is told who asks', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'contactInfo', drop: 'request' });
  await renderApp('homepage/contact', {
    backOffice,
    user: {
      userName: '王&李#1',
      userPhone: '138',
      bookCode: '10001',
      bookName: '鲜',
      branchNum: 2,
      branchName: '城东',
    },
  });
  await pressButton('在线客服');
  const chat = await screen.findByTitle<HTMLIFrameElement>('在线客服');
  const { pathname, searchParams } = new URL(chat.src);
  expect(pathname).toBe('/chat/h5/v6/index.html');
  expect(Object.fromEntries(searchParams)).toEqual({
    sysnum: '10001',
    channelid: '5',
    uname: '王&李#1',
    tel: '138',
    remark: '10001|鲜|2|城东',
  });
});
