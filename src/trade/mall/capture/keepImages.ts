import type { Step } from '#/documents/steps';
import { afterLook } from '#/documents/takeOnce';
import { dataBytes } from '#/services/http/dataBytes';
import { folderCreate, uploadImagesToSource } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import { type MaterialFolder, zorvaneMediaFolderList, zorvaneMediaPage } from '#/trade/mall/media/zorvaneMediaService';

/** An image of a page, with its size in bytes. */
export interface CapturedImage {
  url: string;
  size: number;
}

/** Smaller images are icons and lines, not pictures of goods. */
const SMALL = 51_200;
export const isLarge = ({ size }: CapturedImage): boolean => size > SMALL;

/** Sends no data of the user to the foreign address. */
async function sizeOf(url: string): Promise<number> {
  const held = dataBytes(url);
  if (held) return held.byteLength;
  const reply = await fetch(url, { credentials: 'omit' });
  if (!reply.ok) throw new Error(String(reply.status));
  return (await reply.arrayBuffer()).byteLength;
}

/** Images that can't be loaded are left out. */
export async function measureImages(urls: readonly string[]): Promise<CapturedImage[]> {
  const measured: CapturedImage[] = [];
  await Promise.allSettled(urls.map(async (url) => measured.push({ url, size: await sizeOf(url) })));
  return measured;
}

/** The material library knows its folders by these names. */
const CAPTURES = '网页抓图';
const ROOT = '根目录';

const create = async (name: string, parent_id: number): Promise<number> =>
  (await folderCreate({ name, parent_id, type: 'IMAGE' })).result.id;

/** Returns the folder of that name for captured images, and makes it if it is missing. */
async function folderFor(name: string): Promise<number> {
  const folders = await zorvaneMediaFolderList();
  const isNamed = (wanted: string) => (folder: MaterialFolder) => folder.name === wanted;
  const captures = folders.find(isNamed(CAPTURES))?.id;
  const known = folders.filter(({ parent_id }) => captures && parent_id === captures).find(isNamed(name));
  if (known) return known.id;
  if (captures) return create(name, captures);
  const root = folders.filter(({ parent_id }) => !parent_id).find(isNamed(ROOT));
  if (!root) throw new Error($t({ defaultMessage: '素材库目录读取失败，请重试' }));
  return create(name, await create(CAPTURES, root.id));
}

interface Keeping {
  name: string;
  images: readonly CapturedImage[];
}

/** The last images that were sent, until they are stored: a second try uses the same names. */
const lastTry = { urls: '', time: 0 };

function filesOf({ name, images }: Keeping) {
  const urls = images.map(({ url }) => url).join();
  if (lastTry.urls !== urls) Object.assign(lastTry, { urls, time: Date.now() });
  const { time } = lastTry;
  return images.map(({ url, size }, place) => ({
    uri: url,
    size,
    type: 'image/jpeg',
    name: `${time}${name}${place}.png`,
  }));
}

/** Sending the same images again would store them twice. */
const store = afterLook<{ folder_id: number; files: ReturnType<typeof filesOf> }, unknown, boolean>({
  name: 'capturedImages',
  call: ({ folder_id, files }) => uploadImagesToSource({ files }, { folder_id }),
  async look({ folder_id, files }) {
    const held = new Set((await zorvaneMediaPage({ ...ALL_ROWS, folder_id })).map(({ name }) => name));
    return files.every(({ name }) => held.has(name));
  },
});

export const keepingImages = (after: () => void): Step<Keeping> => ({
  text: $t({ defaultMessage: '保存素材库' }),
  isOffered: ({ images }) => images.length > 0,
  checks: [({ name }) => !!name.trim() || $t({ defaultMessage: '请填写文件夹名称' })],
  async act({ name: typed, images }) {
    const name = typed.trim();
    await store({ folder_id: await folderFor(name), files: filesOf({ name, images }) });
    lastTry.urls = '';
  },
  after,
});
