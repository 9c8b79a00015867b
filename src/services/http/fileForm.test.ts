import { TextEncoder } from 'node:util';
import { installFormDataPatch } from 'expo/src/winter/FormData';
import { convertFormDataAsync } from 'expo/src/winter/fetch/convertFormData';
import { fileForm } from '#/services/http/fileForm';

jest.mock('#/services/http/filePart', () => jest.requireActual('#/services/http/filePart.native'));
jest.mock('expo-file-system', () => ({
  File: function File(uri: string) {
    return { exists: !uri.includes('gone'), bytes: async () => Buffer.from(`content of ${uri}`) };
  },
}));

const { default: PhoneFormData } = jest.requireActual('react-native/Libraries/Network/FormData');

test('a picture on a phone passes Expo’s form encoder with its name, kind and content', async () => {
  Object.assign(globalThis, { TextEncoder, FormData: installFormDataPatch(PhoneFormData) });
  const form = await fileForm({ kind: 'out_order_image', refBill: undefined, widths: '20' }, 'posFile', [
    { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' },
  ]);
  const { body } = await convertFormDataAsync(form, 'cut');
  expect(Buffer.from(body).toString().split('\r\n')).toEqual([
    '--cut',
    'content-disposition: form-data; name="kind"',
    '',
    'out_order_image',
    '--cut',
    'content-disposition: form-data; name="widths"',
    '',
    '20',
    '--cut',
    'content-disposition: form-data; name="posFile"; filename="a.jpg"',
    'content-type: image/jpeg',
    '',
    'content of file:///a.jpg',
    '--cut--',
    '',
  ]);
  // A request with progress hands the file to the system, without functions, which can't be passed on.
  const parts = (form as unknown as { getParts: () => object[] }).getParts();
  expect(Object.keys(parts.at(-1)!).sort()).toEqual(['fieldName', 'headers', 'name', 'type', 'uri']);
});

test('a photo that the phone has cleared away, and one that is missing in the storage, are not sent as something else', async () => {
  const picture = (uri: string) => ({ uri, name: 'a.jpg', type: 'image/jpeg' });
  await expect(fileForm({}, 'posFile', [picture('file:///gone.jpg')])).rejects.toThrow('图片已失效，请移除后重新添加');

  globalThis.fetch = jest.fn(async () => ({ ok: false, status: 404 }) as Response);
  const form = await fileForm({}, 'posFile', [picture('https://storage.example/a.jpg')]);
  await expect(convertFormDataAsync(form, 'cut')).rejects.toThrow('404');
});
