import type { GalleryPicture } from '#/trade/mall/media/zorvaneMediaService';
import { area, MALL_PAGE, Refusal, takes } from '../area';
import { keptList } from '../keptList';
import type { World } from '../world';
import { dataAddress, filesOf } from './images';
import { mallPage } from './mall';
import { entryOf, materials } from './mallRecords';

const upload = takes(['files'], async ({ body }) => Promise.all(filesOf(body.files).map(dataAddress)));

const captured = (world: World, folder: number) => keptList<GalleryPicture>(world, `mall/folder/${folder}`);

/** Pictures and films of the mall, and the folders in which they are kept. */
export const mallMedia = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET resource.folder.list': takes(['type=IMAGE'], (_, world) => materials(world).folders),
    'POST resource.folder.create': takes(['name', 'parent_id', 'type'], ({ body }, world) => {
      const { name, parent_id } = body;
      const folder = { id: 100 + world.issue(), name, parent_id };
      materials(world).folders.push(folder);
      return folder;
    }),
    'POST resource.folder.detail': takes(['folder_id', 'folder_or_resource_name', ...MALL_PAGE], ({ body }, world) => {
      const { folder_id, folder_or_resource_name: words } = body;
      const pictures = [...materials(world).resources, ...captured(world, folder_id)];
      const found = pictures.filter(
        (each) => (!folder_id || each.folder_id === folder_id) && (!words || each.name.includes(words)),
      );
      return mallPage(found.map(entryOf), body);
    }),
    'GET resource.internal.find': (_, world) => materials(world),
    'POST resource.video.signature': takes(['file_name'], (_, { url, issue }) => ({
      host: `${url}/out/object-storage`,
      dir: `films/${issue()}.mp4`,
      access_id: 'demo',
      policy: 'demo',
      signature: 'demo',
      merchant_id: '1',
      company_id: '10001',
    })),
    'POST resource.batchsimpleupload': upload,
    'POST resource.batchupload': takes(['folder_id', 'files'], async ({ body }, world) => {
      const folder_id = Number(body.folder_id);
      const files = filesOf(body.files) as File[];
      const addresses = await Promise.all(files.map(dataAddress));
      const stored = addresses.map((url, place) => ({ id: world.issue(), name: files[place]!.name, url, folder_id }));
      captured(world, folder_id).push(...stored);
      return addresses;
    }),
  },
});

const FILM = [
  ...['key', 'OSSAccessKeyId', 'policy', 'Signature', 'success_action_status'],
  ...['x:url', 'x:merchant_id', 'x:company_id', 'x:name', 'x:folder_id', 'x:cover_url', 'x:cover_size'],
  ...['size', 'x:duration', 'file'],
] as const;

/** The object storage for films. It belongs to another company, so requests with the user's credentials are refused. */
export const objectStorage = area({
  prefix: '/out/object-storage',
  payload: 'plain',
  open: ['POST '],
  calls: {
    'POST ': takes(FILM, ({ headers }) => {
      if (headers.authorization || headers['x-sign'] || headers.source) throw new Refusal('不接受用户凭证', 403, 403);
      return '';
    }),
  },
});
