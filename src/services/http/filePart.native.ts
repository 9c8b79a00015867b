import { File } from 'expo-file-system';
import type { FilePart } from '#/services/http/fileForm';

/** A stored picture that goes into another document is fetched first. */
const read = async (uri: string): Promise<Uint8Array> =>
  /^https?:/.test(uri) ? new Uint8Array(await (await fetch(uri)).arrayBuffer()) : new File(uri).bytes();

/** Phones read the file when the form is sent. Expo's `fetch` asks a part for `bytes` and refuses one without. */
export const filePart = async ({ uri, name, type }: FilePart): Promise<Blob> =>
  ({ name, type, bytes: () => read(uri) }) as unknown as Blob;
