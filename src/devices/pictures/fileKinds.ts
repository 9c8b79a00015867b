import type { GalleryImage } from '#/services/documents/images';
import { decoded } from '#/services/text/decoded';

type Entry = Pick<GalleryImage, 'url' | 'local'>;

const extensions = {
  film: ['mp4', 'm2v', 'mkv', 'rmvb', 'wmv', 'flv', 'mov', 'm4v', 'avi'],
  picture: ['png', 'jpg', 'jpeg', 'gif', 'bmp'],
  document: ['doc', 'docx'],
  sheet: ['xls', 'xlsx', 'csv'],
};
export type FileKind = keyof typeof extensions | 'other';

const kinds = new Map<string, FileKind>(
  Object.entries(extensions).flatMap(([kind, names]) => names.map((name) => [name, kind as FileKind] as const)),
);

/**
 * Returns the name without the query of the address. In browsers a new file's address holds no name, so its own is
 * used.
 */
export const fileName = ({ url, local }: Entry): string =>
  local?.name ??
  decoded(
    url
      .replace(/[?#].*$/, '')
      .split('/')
      .at(-1) ?? '',
  );

/** Matches the kind of a picture at the beginning of an address that contains it. */
const embedded = /^data:image\/(\w+)/;

export function kindOf(entry: Entry): FileKind {
  const extension = embedded.exec(entry.url)?.[1] ?? fileName(entry).split('.').at(-1) ?? '';
  return kinds.get(extension.toLowerCase()) ?? 'other';
}

const unlike: Record<string, string> = {
  'video/quicktime': 'mov',
  'video/x-m4v': 'm4v',
  'video/x-msvideo': 'avi',
  'video/x-matroska': 'mkv',
  'video/x-ms-wmv': 'wmv',
  'video/x-flv': 'flv',
};

/** Returns the usual extension for a MIME type. */
export const extensionOf = (mime: string): string => unlike[mime] ?? mime.split('/').at(-1)!;
