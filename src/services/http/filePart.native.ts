import { File } from 'expo-file-system';
import { dataBytes } from '#/services/http/dataBytes';
import type { FilePart } from '#/services/http/fileForm';
import { $t } from '#/services/text/intl';

/**
 * Phones read the file when the form is sent. Expo's `fetch` calls `bytes` of a part. A request with progress passes
 * `uri`, `name` and `type` to the system, which accepts no functions among them.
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

  /** A stored picture is downloaded before it goes into another document. */
  async bytes(): Promise<Uint8Array> {
    if (!/^https?:/.test(this.uri)) return dataBytes(this.uri) ?? new File(this.uri).bytes();
    const found = await fetch(this.uri);
    // For a missing picture a storage sends an error page, which must not be uploaded as the picture.
    if (!found.ok) throw new Error(`${this.uri}: ${found.status}`);
    return new Uint8Array(await found.arrayBuffer());
  }
}

/** The system deletes old cached photos when the phone is full. */
const isGone = (uri: string): boolean => uri.startsWith('file:') && !new File(uri).exists;

export async function filePart(part: FilePart): Promise<Blob> {
  if (isGone(part.uri)) throw new Error($t({ defaultMessage: '图片已失效，请移除后重新添加' }));
  return new PhoneFile(part) as unknown as Blob;
}
