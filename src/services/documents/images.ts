import type { GoodsImage } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { type FilePart, fileForm } from '#/services/http/fileForm';
import { getSession } from '#/services/session/session';

const basic = backOffice('/vireon-center/v2/basic', 'content');

/** A picture of a document, stored or new. */
export interface GalleryImage {
  id?: number | string;
  /** The stored picture's address, or the new one's on the device. */
  url: string;
  /** Only for a picture from the device that isn't stored yet. */
  local?: { width?: number; height?: number; name: string; mime: string };
  /** Removed by the user. */
  deleted: boolean;
}

/** Whether the picture has still to be stored. */
export const isWaiting = ({ local, deleted }: GalleryImage): boolean => !!local && !deleted;

/** Returns the pictures from the device in the form of an upload. */
export function filesOf(images: readonly GalleryImage[]) {
  const files = images.flatMap(({ url, local }) => (local ? [{ ...local, url }] : []));
  return {
    widths: files.map(({ width }) => width),
    heights: files.map(({ height }) => height),
    posFile: files.map(({ url, name, mime }): FilePart => ({ uri: url, name, type: mime })),
  };
}

export type ImageKind =
  | 'request_order_image'
  | 'purchase_order_image'
  | 'receive_image'
  | 'return_order_image'
  | 'out_order_image'
  | 'in_order_image'
  | 'in_order_sign_image'
  | 'check_order_image'
  | 'adjustment_order_image'
  | 'supplier_adjustment_image'
  | 'apply_positem_image'
  | 'inner_order_image'
  | 'inner_order_apply_image'
  | 'wholesale_order_image'
  | 'wholesale_book_image'
  | 'settlement_image'
  | 'inner_pre_settlement_image'
  | 'client_pre_settlement_image'
  | 'message_image';

/** Further fields of some documents, such as the branch. */
type ExtraFields = Record<string, string | number | undefined>;

interface UploadedFiles {
  kind: ImageKind;
  refBill?: string;
  widths: (number | undefined)[];
  heights: (number | undefined)[];
  posFile: FilePart[];
}

const ACCEPT = { Accept: 'application/json' };
/** Returns the number of each picture, in their order. */
const sendImages = basic.postList<number | string, FormData>('/systemImageUploads', { headers: ACCEPT });
const sendBase64 = basic.post<unknown, FormData>('/uploadsByBase64', { headers: ACCEPT });

const whole = (lengths: (number | undefined)[]): string => lengths.map((length) => Math.round(length ?? 0)).join(',');

export async function uploadImages(
  { kind, refBill, widths, heights, posFile }: UploadedFiles,
  extra: ExtraFields = {},
) {
  const fields = {
    appUserName: getSession().user.userName,
    ...extra,
    kind,
    refBill: refBill || undefined,
    widths: whole(widths),
    heights: whole(heights),
  };
  return sendImages(await fileForm(fields, 'posFile', posFile));
}

export const updateBase64Images = async (imgByte: string, extra: ExtraFields = {}) =>
  sendBase64(await fileForm({ ...extra, imgByte }, '', []));

const remove = basic.post<void, { kind: ImageKind; ids: (number | string)[] }>('/systemImage/remove');
export const removeImages = (kind: ImageKind, ids: (number | string)[]) => remove({ kind, ids });

/** Pictures that were stored in or removed from a document, by document and picture. */
const settled = new Set<string>();
/** The numbers that pictures of the device have got, by picture and document. */
const numbers = new Map<GalleryImage['id'], Record<string, number | string>>();
/** Pictures whose upload has failed, by document. They may have been stored all the same. */
const unsure = new Map<string, readonly GalleryImage[]>();
/** Whether a document may contain a picture of the device by now, which has to delete it if the user removes it. */
export const isSent = ({ id }: GalleryImage): boolean =>
  numbers.has(id) || [...unsure.values()].flat().some((picture) => picture.id === id);

/** Returns the numbers of pictures that a document has got since its own were read, other than those known here. */
async function findNew(kind: ImageKind, refBill: string, images: readonly GalleryImage[], item?: unknown) {
  const read = images.flatMap(({ id, local }) => (local ? [] : id));
  const known = new Set([...read, ...Array.from(numbers.values(), (given) => given[refBill])].map(String));
  const stored = await getImages(kind, refBill);
  return stored.flatMap(({ id, itemNum }) => (itemNum === item && !known.has(String(id)) ? id! : []));
}

/**
 * Stores the new pictures of a document and removes the deleted ones. Returns false when a part has failed; the next
 * call only sends what is still missing.
 */
export async function updateImages(
  kind: ImageKind,
  refBill: string,
  images: readonly GalleryImage[] = [],
  extra: ExtraFields = {},
): Promise<boolean> {
  const place = `${kind}/${refBill}/${extra.itemNum ?? ''}`;
  const nameOf = ({ id, url, deleted }: GalleryImage) => `${refBill}/${id ?? url}${deleted ? '/deleted' : ''}`;
  const numberOf = ({ id, local }: GalleryImage) => (local ? numbers.get(id)?.[refBill] : id);
  const waiting = () => images.filter((image) => !settled.has(nameOf(image)));
  const settle = (pictures: readonly GalleryImage[]) => {
    for (const picture of pictures) settled.add(nameOf(picture));
  };
  const keep = (sent: readonly GalleryImage[], stored: readonly (number | string)[]) => {
    for (const [i, { id }] of sent.entries())
      if (stored[i] !== undefined) numbers.set(id, { ...numbers.get(id), [refBill]: stored[i] });
    settle(sent);
    unsure.delete(place);
  };

  /** Finds out whether a failed upload has arrived. The user may have removed its pictures since. */
  const look = async () => {
    const sent = unsure.get(place);
    const found = sent && (await findNew(kind, refBill, images, extra.itemNum));
    if (sent && found?.length === sent.length) keep(sent, found);
  };
  const upload = async () => {
    const added = waiting().filter(isWaiting);
    if (!added.length) return;
    unsure.set(place, added);
    keep(added, await uploadImages({ kind, refBill, ...filesOf(added) }, extra));
  };
  const remove = async () => {
    const removed = waiting().filter((image) => image.deleted && numberOf(image) !== undefined);
    if (!removed.length) return;
    await removeImages(
      kind,
      removed.map((image) => numberOf(image)!),
    );
    settle(removed);
  };
  const looked = look();
  const steps = await Promise.allSettled([looked.then(upload), looked.then(remove)]);
  for (const step of steps) if (step.status === 'rejected') console.warn(step.reason);
  return steps.every(({ status }) => status === 'fulfilled');
}

interface StoredImage {
  systemImageId: number;
  systemImageUrl: string;
  itemNum?: number;
}
/** A picture that is stored already. One of a line names its goods. */
interface StoredPicture extends GalleryImage {
  itemNum?: number;
}
const findImages = basic.getList<StoredPicture, { kind: ImageKind; refBill: string }>('/systemImage/find', {
  read: (images: StoredImage[]) =>
    images.map(({ systemImageId, systemImageUrl, itemNum }) => ({
      id: systemImageId,
      url: systemImageUrl,
      deleted: false,
      ...(itemNum && { itemNum }),
    })),
});
export const getImages = (kind: ImageKind, refBill: string) => findImages({ kind, refBill });

/** Assigns pictures to a document. Pictures whose ids are missing are removed from it. */
export const updateImagesRef = basic.post<void, { refBill: string; ossFids: (number | string)[] }>(
  '/systemImage/updateRef',
);

const sendGoodsImages = basic.postList<GoodsImage, FormData>('/posImage/upload', { headers: ACCEPT });
export const uploadGoodsImages = async ({
  widths,
  heights,
  posFile,
}: Pick<UploadedFiles, 'widths' | 'heights' | 'posFile'>) =>
  sendGoodsImages(await fileForm({ widths: whole(widths), heights: whole(heights) }, 'posFile', posFile));
export const removeGoodsImages = basic.post<void, number[]>('/posImage/remove');
