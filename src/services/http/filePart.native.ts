import { File } from 'expo-file-system';
import { dataBytes } from '#/services/http/dataBytes';
import type { FilePart } from '#/services/http/fileForm';

/**
 * Phones read the file when the form is sent. Expo's `fetch` asks a part for its `bytes`; a request that tells how much
 * has left hands `uri`, `name` and `type` to the system, which takes no function among them.
 */
class PhoneFile {
  readonly uri: string;
  readonly name: string;
  readonly type: string;

  constructor({ uri, name, type }: FilePart) {
    this.uri = uri;
    this.name = name;
    this.type = type;
  }

  /** A stored picture that goes into another document is fetched first. */
  async bytes(): Promise<Uint8Array> {
    if (/^https?:/.test(this.uri)) return new Uint8Array(await (await fetch(this.uri)).arrayBuffer());
    return dataBytes(this.uri) ?? new File(this.uri).bytes();
  }
}

export const filePart = async (part: FilePart): Promise<Blob> => new PhoneFile(part) as unknown as Blob;
