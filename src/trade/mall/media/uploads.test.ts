import { act, renderHook, waitFor } from '@testing-library/react';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { storedMedia, uploadAgain, uploadFile, useUploads } from '#/trade/mall/media/uploads';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice } from '#test/tradeOffice';

// jsdom can't fetch files of the device.
jest.mock('#/services/http/filePart', () => ({
  filePart: async ({ uri, name, type }: { uri: string; name: string; type: string }) => new File([uri], name, { type }),
}));

const picture = (path: string): PickedFile => ({ path, size: 9, width: 4, height: 3, mime: 'image/jpeg' });
const film = { ...picture('blob:film'), mime: 'video/quicktime', name: 'cake.mov', duration: 4200 };

let office: BackOffice;
beforeEach(() => {
  office = openBackOffice();
});
const sent = (path: string) => office.requests.filter((request) => request.path.includes(path));

test('each picture is a request of its own, and only the one that failed is sent again', async () => {
  office.faults.push({ path: 'batchsimpleupload', drop: 'request', times: 1 });
  const { result } = renderHook(useUploads);
  const media = await act(async () => ['blob:a', 'blob:b', 'blob:c'].map((path) => uploadFile(picture(path))));
  const states = () => media.map(({ upload }) => result.current.get(upload!)!.state);
  await waitFor(() => expect(states()).toEqual(['failed', 'stored', 'stored']));

  // The save repeats the failed upload and waits for it.
  const stored = await act(() => storedMedia({ images: media, deep: [{ image: media[0] }], name: '蛋糕' }));
  expect(stored).toEqual({
    images: [1, 2, 3].map(() => ({ url: expect.stringMatching(/^data:image/) })),
    deep: [{ image: { url: expect.stringMatching(/^data:image/) } }],
    name: '蛋糕',
  });
  expect(sent('batchsimpleupload')).toHaveLength(3);
  await act(async () => uploadAgain(media[0]!.upload!));
  expect(sent('batchsimpleupload')).toHaveLength(3);
});

test('a save hears what is missing, also of pictures that the app has forgotten', async () => {
  office.faults.push({ path: 'batchsimpleupload', status: 500 });
  const media = await act(async () => uploadFile(picture('blob:a')));
  expect(await act(() => storedMedia({ image: media }))).toMatch(/^1个图片或视频上传失败：/);
  expect(await storedMedia({ image: { url: 'blob:old', upload: 'of yesterday' } })).toBe(
    '图片已失效，请移除后重新添加',
  );
});

test('a film goes to the object storage, which hears nothing of the user', async () => {
  const media = await act(async () => uploadFile(film));
  const stored = (await act(() => storedMedia({ video: media }))) as { video: { url: string } };
  expect(stored.video.url).toMatch(/out\/object-storage\/films\/\d+\.mp4$/);
  const [request] = sent('object-storage');
  expect(Object.keys(request!.headers)).toEqual(['accept']);
  expect(Object.keys(request!.body as object)).toEqual([
    ...['key', 'OSSAccessKeyId', 'policy', 'Signature', 'success_action_status', 'x:url', 'x:merchant_id'],
    ...['x:company_id', 'x:name', 'x:folder_id', 'x:cover_url', 'x:cover_size', 'size', 'x:duration', 'file'],
  ]);
  expect(request!.body).toMatchObject({ 'x:name': 'cake.mov', 'x:duration': '4200' });
});
