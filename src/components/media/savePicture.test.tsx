import { act, render, screen, waitFor } from '@testing-library/react';
import { addToAlbum, hasAlbum, mayUseAlbum } from '#/components/media/album';
import { savePicture } from '#/components/media/savePicture';
import { OverlayHost } from '#/components/overlay/overlayHost';

jest.mock('#/components/media/album');

test.each([
  ['saved', true, () => Promise.resolve(), '保存成功'],
  ['failed', true, () => Promise.reject(new Error('offline')), '保存失败'],
  ['refused', false, () => Promise.resolve(), undefined],
])('a picture that is %s leaves no cover behind', async (_, allowed, add, text) => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.mocked(hasAlbum).mockReturnValue(true);
  jest.mocked(mayUseAlbum).mockResolvedValue(allowed);
  jest.mocked(addToAlbum).mockImplementation(add);
  render(<OverlayHost />);
  await act(() => savePicture('https://picture'));
  if (text) await screen.findByText(text);
  await waitFor(() => expect(screen.queryByText('保存中')).toBeNull());
  expect(!!screen.queryByText(/^保存/)).toBe(!!text);
});
