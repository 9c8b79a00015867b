import { TextEncoder } from 'node:util';
import { installFormDataPatch } from 'expo/src/winter/FormData';
import { convertFormDataAsync } from 'expo/src/winter/fetch/convertFormData';
import { fileForm } from '#/services/http/fileForm';

jest.mock('#/services/http/filePart', () => jest.requireActual('#/services/http/filePart.native'));
jest.mock('expo-file-system', () => ({
  File: function File(uri: string) {
    return { bytes: async () => Buffer.from(`content of ${uri}`) };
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
  // A request that tells how much has left hands the file itself to the system, and nothing that can't cross over.
  const parts = (form as unknown as { getParts: () => object[] }).getParts();
  expect(Object.keys(parts.at(-1)!).sort()).toEqual(['fieldName', 'headers', 'name', 'type', 'uri']);
});
