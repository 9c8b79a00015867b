import { area, takes } from '../area';
import { listed } from '../documents';
import type { World } from '../world';

const toBase64 = (bytes: Uint8Array): string => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));

/** Returns an address that contains the whole picture, so that no server is needed. */
export async function dataAddress(file: Blob): Promise<string> {
  if (typeof FileReader === 'undefined')
    return `data:${file.type};base64,${toBase64(new Uint8Array(await file.arrayBuffer()))}`;
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

/** Returns the files of a form, which has a single file or a list. */
export const filesOf = (posFile?: Blob | Blob[]): Blob[] => (posFile ? [posFile].flat() : []);

const keepPicture = (
  world: World,
  picture: { kind?: string; refBill?: string; itemNum?: number },
  systemImageUrl: string,
) => {
  const stored = { systemImageId: world.issue(), systemImageUrl, ...picture };
  world.pictures.push(stored);
  return stored;
};

const upload = takes(
  ['kind', 'refBill', 'posFile', 'branchNum', 'supplierNum', 'appUserName', 'widths', 'heights', 'itemNum', 'itemMemo'],
  async ({ body }, world) => {
    const { kind, refBill, itemNum, posFile } = body;
    const ofGoods = itemNum && { itemNum: Number(itemNum) };
    const addresses = await Promise.all(filesOf(posFile).map(dataAddress));
    return addresses.map((address) => keepPicture(world, { kind, refBill, ...ofGoods }, address).systemImageId);
  },
);

const letGo = (world: World, isGone: (picture: World['pictures'][number]) => boolean) => {
  world.pictures = world.pictures.filter((picture) => !isGone(picture));
};

/** The result of reading a delivery note: always three products, the first of them twice. */
function recognised({ goods }: World) {
  const ordinary = goods.filter(({ itemType, itemWeightFlag }) => itemType === 1 && !itemWeightFlag).slice(0, 3);
  const rows = [...ordinary, ordinary[0]!].map((item, i) => {
    const price = Math.round(item.itemPurchasePrice! * item.itemPurchaseRate! * 100) / 100;
    return [i + 1, item.itemBarcode, item.itemName, 2, item.itemPurchaseUnit, price, price * 2];
  });
  const table = [['序号', '条码', '名称', '数量', '单位', '单价', '金额'], ...rows];
  const cellDetails = table.flatMap((row, rowStart) =>
    row.map((content, columnEnd) => ({ cellContent: String(content), rowStart, columnEnd })),
  );
  return { data: { subImages: [{ tableInfo: { tableDetails: [{ cellDetails }] } }] } };
}

/** Pictures of documents and goods. */
export const images = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST systemImageUploads': upload,
    'POST uploadsByBase64': takes(
      ['imgByte', 'kind', 'refBill', 'branchNum', 'appUserName'],
      ({ body: { imgByte, ...picture } }, world) => [keepPicture(world, picture, `data:image/jpeg;base64,${imgByte}`)],
    ),
    'GET systemImage/find': takes(['kind', 'refBill'], ({ query: { kind, refBill = '' } }, world) =>
      // A signature may belong to several documents.
      world.pictures
        .filter((picture) => picture.kind === kind && listed(picture.refBill).includes(refBill))
        .map(({ systemImageId, systemImageUrl, itemNum }) => ({ systemImageId, systemImageUrl, itemNum })),
    ),
    'POST systemImage/remove': takes(['ids', 'kind'], ({ body }, world) =>
      letGo(world, ({ systemImageId }) => body.ids.map(Number).includes(systemImageId)),
    ),
    'POST systemImage/updateRef': takes(['refBill', 'ossFids'], ({ body: { refBill, ossFids } }, world) => {
      const staying = ossFids.map(Number);
      letGo(world, (picture) => picture.refBill === refBill && !staying.includes(picture.systemImageId));
      for (const picture of world.pictures) if (staying.includes(picture.systemImageId)) picture.refBill = refBill;
    }),
    'POST recognizeAllText': takes(['outputTable', 'type', 'file'], (_, world) => recognised(world)),
    'POST posImage/upload': takes(['posFile', 'widths', 'heights'], async ({ body }, world) =>
      Promise.all(
        filesOf(body.posFile).map(async (file) => ({
          posImageId: world.issue(),
          posImageUrl: await dataAddress(file),
        })),
      ),
    ),
    'POST posImage/remove': ({ body }, world) => {
      for (const item of world.goods)
        item.posImageDTOS = item.posImageDTOS?.filter(({ posImageId }) => !body.includes(posImageId));
    },
  },
});
