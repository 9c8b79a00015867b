import { File } from 'expo-file-system';
import { dataBytes } from '#/services/http/dataBytes';
import type { FilePart } from '#/services/http/fileForm';
import { $t } from '#/services/text/intl';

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
    if (!/^https?:/.test(this.uri)) return dataBytes(this.uri) ?? new File(this.uri).bytes();
    const found = await fetch(this.uri);
    // A storage answers for a missing picture with an error page, which mustn't be uploaded in its place.
    if (!found.ok) throw new Error(`${this.uri}: ${found.status}`);
    return new Uint8Array(await found.arrayBuffer());
  }
}

/** The system clears away photos that have waited long when the phone is full. */
const isGone = (uri: string): boolean => uri.startsWith('file:') && !new File(uri).exists;

export async function filePart(part: FilePart): Promise<Blob> {
  if (isGone(part.uri)) throw new Error($t({ defaultMessage: '图片已失效，请移除后重新添加' }));
  return new PhoneFile(part) as unknown as Blob;
}
