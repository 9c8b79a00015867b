import { isRecord } from '#/services/http/outbound';
import { uuid } from '#/services/platform/uuid';
import { webAddress } from '#/services/platform/webAddress';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** The content of a label, promise or fan block. Its name lies in `content`. */
export interface AttachInfo {
  content?: { name?: string };
  [field: string]: unknown;
}

type Media = 'img' | 'sm-img' | 'video';
/** Blocks of quality groups. Their content is the JSON text of a list of `AttachInfo`. */
export type Attached = 'label' | 'promise' | 'fans';

/** One block of a page that buyers see. `key` tells blocks apart while they are edited; it isn't sent. */
export type PosterBlock = { key?: string } & (
  | { type: 'text' | 'rich-text' | Attached; content: string }
  | { type: Media; content: MallMedia[] }
);

export const newBlock = (type: 'text' | Media | Attached): PosterBlock =>
  holdsMedia(type) ? { key: uuid(), type, content: [] } : { key: uuid(), type, content: '' };

/** Whether a page can have only one block of this type. */
export const isOncePerPage = (type: PosterBlock['type']): boolean => ['label', 'promise', 'fans'].includes(type);

/** Numbers the blocks by place, so that two readings of a page are equal. */
export const withKeys = (poster: readonly PosterBlock[] = []): PosterBlock[] =>
  poster.map((block, at) => ({ ...block, key: String(at) }));

const holdsMedia = (type: PosterBlock['type']): type is Media => ['img', 'sm-img', 'video'].includes(type);

/** Returns the blocks of a page that was made in the app. Blocks that were left empty may lack their content. */
export const blocksIn = (appDetail: string | null | undefined): PosterBlock[] =>
  ((appDetail && (JSON.parse(appDetail) as { poster?: PosterBlock[] }).poster) || []).map(
    (block) => ({ ...block, content: block.content ?? (holdsMedia(block.type) ? [] : '') }) as PosterBlock,
  );

/** Removes the keys. New pictures and films get an id made of the places of their block and themselves. */
export const withoutKeys = (poster: readonly PosterBlock[]): PosterBlock[] =>
  poster.map(({ key: _, ...block }, at) => {
    if (typeof block.content === 'string') return block as PosterBlock;
    const kind = block.type === 'video' ? 'video' : 'image';
    const content = block.content.map((media, place) => ({ id: `${kind}${at}${place}`, ...media }));
    return { ...block, content } as PosterBlock;
  });

/** A block as activities store it: the list of its pictures is JSON text. */
export interface StoredBlock {
  type: PosterBlock['type'];
  content: string;
}

export const openPoster = (stored: readonly StoredBlock[] | null | undefined): PosterBlock[] =>
  withKeys(
    (stored ?? []).map(({ type, content }) =>
      // Blocks that were left empty elsewhere may lack their content.
      holdsMedia(type) ? { type, content: JSON.parse(content || '[]') } : { type, content: content ?? '' },
    ),
  );

/** Returns blocks as activities store them. Call `storedMedia` first: it can't find pictures within JSON text. */
export const storedPoster = (poster: readonly PosterBlock[]): StoredBlock[] =>
  withoutKeys(poster).map(({ type, content }) => ({
    type,
    content: typeof content === 'string' ? content : JSON.stringify(content),
  }));

/** Parses the content where it comes as text. */
export const withContent = ({ content, ...rest }: AttachInfo): AttachInfo => ({
  ...rest,
  content: typeof content === 'string' ? (JSON.parse(content || '{}') as AttachInfo['content']) : content,
});

/** Returns the choice of a label, promise or fan block. */
export function attachedIn(content: string): AttachInfo[] {
  const chosen: unknown = content ? JSON.parse(content) : [];
  return Array.isArray(chosen) ? chosen.filter(isRecord).map(withContent) : [];
}

/** Returns a page as one line of text: its texts, and the file names of its pictures. */
export const pageText = (poster: readonly PosterBlock[]): string =>
  poster
    .flatMap(({ content }) => (typeof content === 'string' ? content : content.map(({ url }) => url.split('/').at(-1))))
    .join(' ');

/** Moves a block up or down. The first block moves up to the end, and the last one down to the front. */
export function moveBlock(poster: readonly PosterBlock[], key: string | undefined, by: 1 | -1): PosterBlock[] {
  const from = poster.findIndex((block) => block.key === key);
  if (from < 0) return [...poster];
  const to = from + by;
  if (poster[to]) return poster.map((block, at) => (at === from ? poster[to]! : at === to ? poster[from]! : block));
  const rest = poster.filter((_, at) => at !== from);
  return by > 0 ? [poster[from]!, ...rest] : [...rest, poster[from]!];
}

const TEXT: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\n': '<br>' };
const inText = (text: string): string => text.replace(/[&<>\n]/g, (sign) => TEXT[sign]!);
const ADDRESS: Record<string, string> = { '"': '%22', '<': '%3C', '>': '%3E' };
const inAddress = (url: string): string => url.replace(/["<>]/g, (sign) => ADDRESS[sign]!);

const isSafe = ({ url }: MallMedia): boolean => webAddress(url) !== undefined || url.startsWith('data:image/');
const picture = ({ url }: MallMedia): string => `<img src="${inAddress(url)}" style="width: 100%;"/>`;
const film = ({ url }: MallMedia): string =>
  `<video src="${inAddress(url)}" style="width: 100%;" controls="controls"></video>`;

const SMALL = ' style="grid-template-columns: repeat(3, 1fr); gap: 10px; display: grid"';

function blockHtml(block: PosterBlock): string {
  if (typeof block.content === 'string')
    return block.type === 'text' && block.content ? `<p>${inText(block.content)}</p>` : '';
  const media = block.content.filter(isSafe);
  if (block.type === 'video') return media.map(film).join('');
  return `<p${block.type === 'sm-img' ? SMALL : ''}>${media.map(picture).join('')}</p>`;
}

/** Returns the page that buyers see. Typed text is escaped. */
export const posterHtml = (poster: readonly PosterBlock[]): string =>
  `<p style="gap: 10px; display: flex; flex-direction: column">${poster.map(blockHtml).join('')}</p>`;

const OPENING = /<[a-z]+\d?(\s+[\w-]+=("[^"]*"|'[^']*'))*\s*\/?>/i;
const REFERENCE = /&#?\w+;/;
/** Whether a page was made elsewhere, with more than the blocks can show. */
export const isHtml = (page: string): boolean => OPENING.test(page) || REFERENCE.test(page);
