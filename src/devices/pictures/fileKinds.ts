import type { GalleryImage } from '#/services/documents/images';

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

/** Without what is asked of the server behind it. A new file's address in the browser names nothing, but the file does. */
export const fileName = ({ url, local }: Entry): string =>
  local?.name ??
  url
    .replace(/[?#].*$/, '')
    .split('/')
    .at(-1) ??
  '';

/** An address that holds the picture itself says in front what it is. */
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

/** The extension that files of a MIME type usually have. */
export const extensionOf = (mime: string): string => unlike[mime] ?? mime.split('/').at(-1)!;
