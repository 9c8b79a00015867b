import { renderHook, waitFor } from '@testing-library/react';
import { Linking } from 'react-native';
import { linkParameters, useOpenUrl } from '#/components/web/useOpenUrl';

test.each([
  ['quorix://shop?type=1&id=20', { type: '1', id: '20' }],
  ['quorix://shop?name=%E5%BA%97 A\n&empty=&id=1&id=2', { name: '%E5%BA%97A', id: '2' }],
  ['quorix://shop', {}],
])('the link %j', (address, parameters) => {
  expect(linkParameters(address)).toEqual(parameters);
});

test('links are heard for as long as the screen is there', async () => {
  const listeners = new Set<(event: { url: string }) => void>();
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue('quorix://shop?id=1');
  jest.spyOn(Linking, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) } as never;
  });
  const opened: string[] = [];
  const { unmount } = renderHook(() => useOpenUrl(({ id }) => opened.push(id!)));
  await waitFor(() => expect(opened).toEqual(['1']));
  for (const listener of listeners) listener({ url: 'quorix://shop?id=2' });
  expect(opened).toEqual(['1', '2']);
  unmount();
  expect(listeners.size).toBe(0);
});
