import { act, render, screen } from '@testing-library/react';
import { ImageManipulator } from 'expo-image-manipulator';
import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { chooseFromAlbum } from '#/devices/pictures/takeFiles';

jest.mock('expo-image-picker', () => ({
  ...jest.requireActual('expo-image-picker'),
  launchImageLibraryAsync: jest.fn(),
}));
jest.mock('#/devices/pictures/fileSize', () => ({ fileSize: async () => 1 }));

test('large photos are converted one at a time, under a cover', async () => {
  const photo = (uri: string): ImagePickerAsset => ({ uri, width: 4000, height: 3000, mimeType: 'image/heic' });
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [photo('a'), photo('b')] });
  const renders: (() => void)[] = [];
  const convert = jest.spyOn(ImageManipulator, 'manipulate').mockImplementation((uri) => {
    const saveAsync = async () => ({ uri: `${uri}.jpeg` });
    const renderAsync = () => new Promise((done) => renders.push(() => done({ saveAsync })));
    return { resize: () => {}, renderAsync } as never;
  });
  render(<OverlayHost />);
  const onSelect = jest.fn();
  await act(async () => void chooseFromAlbum({}).then(onSelect));
  screen.getByText('请稍等');
  expect(convert).toHaveBeenCalledTimes(1);
  await act(async () => renders[0]!());
  expect(convert).toHaveBeenCalledTimes(2);
  await act(async () => renders[1]!());
  expect(screen.queryByText('请稍等')).toBeNull();
  expect(onSelect.mock.lastCall[0]).toMatchObject([
    { path: 'a.jpeg', width: 1080, height: 810 },
    { path: 'b.jpeg', width: 1080, height: 810 },
  ]);
});
