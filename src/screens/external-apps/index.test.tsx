import { fireEvent, screen, waitFor } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { scanCode } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

const url = 'https://own.example/app?from=retail';

async function open(address = url) {
  const customApps = [{ name: '巡检', url, category: '', icon: '' }];
  await renderApp('external-apps/index', {
    params: { name: '巡检', url: address },
    state: { basicData: { customApps } },
    below: ['download/index'],
  });
  const { contentWindow } = await screen.findByTitle<HTMLIFrameElement>('巡检');
  const post = jest.spyOn(contentWindow!, 'postMessage').mockImplementation();
  return {
    ask: (name: string, origin = 'https://own.example', source: Window | null = contentWindow) => {
      const data = JSON.stringify({ type: 'METHOD', target: { name, id: 1 } });
      window.dispatchEvent(new MessageEvent('message', { data, origin, source }));
    },
    answers: () => post.mock.calls.map(([text, origin]) => [JSON.parse(text), origin]),
  };
}

test('answers go to the configured page alone', async () => {
  const { ask, answers } = await open();
  ask('GET_ACCESS_TOKEN', 'https://other.example');
  ask('GET_ACCESS_TOKEN', 'https://own.example', window);
  ask('CHECK_ACCESS_TOKEN');
  await waitFor(() => expect(answers()).toEqual([[{ status: 'success', id: 1 }, 'https://own.example']]));
});

test('a page that nobody has configured is shown and gets no answers', async () => {
  const { ask, answers } = await open('https://other.example/');
  ask('GET_ACCESS_TOKEN', 'https://other.example');
  await turnsPass();
  expect(answers()).toEqual([]);
});

test('the camera or a reader reads a code for the page, or none when the user comes back without one', async () => {
  const { ask, answers } = await open();
  const scanning = () => waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('common/scan'));
  ask('SCAN_CODE');
  await scanning();
  const { onBarCodeRead } = navigationRef.getCurrentRoute()!.params as { onBarCodeRead: (code: string) => void };
  setTimeout(onBarCodeRead, 0, '690');
  navigationRef.goBack();
  await waitFor(() => expect(answers()[0]?.[0]).toEqual({ status: 'success', id: 1, data: '690' }));

  ask('SCAN_CODE');
  await scanning();
  await screen.findByText('没有可用的相机');
  await scanCode('691');
  await waitFor(() => expect(answers()[1]?.[0]).toEqual({ status: 'success', id: 1, data: '691' }));

  ask('SCAN_CODE');
  await scanning();
  navigationRef.goBack();
  await waitFor(() => expect(answers()[2]?.[0]).toEqual({ status: 'fail', id: 1 }));
});

test('the capsule is the way out', async () => {
  await open();
  fireEvent.click(screen.getByRole('button', { name: '关闭' }));
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('download/index'));
});
