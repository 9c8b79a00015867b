import { File } from 'expo-file-system';
import type { FilePart } from '#/services/http/fileForm';

/** Phones read the file when the form is sent. Expo's `fetch` asks a part for `bytes` and refuses one without. */
export const filePart = async ({ uri, name, type }: FilePart): Promise<Blob> =>
  ({ name, type, bytes: () => new File(uri).bytes() }) as unknown as Blob;
