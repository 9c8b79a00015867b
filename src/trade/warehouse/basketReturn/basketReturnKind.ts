import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import { type DocumentStore, draftOf } from '#/documents/documentStore';
import type { Press, SavedKind } from '#/documents/savedKind';
import { timesAround } from '#/services/dates/daysAround';
import type { GalleryImage } from '#/services/documents/images';
import { isUnanswered } from '#/services/http/reply';
import { getSession } from '#/services/session/session';
import {
  basketReturnSlice,
  isBasketReturnBegun,
  missingInReturn,
  picturesOf,
  type ReturnDraft,
} from '#/trade/warehouse/basketReturn/basketReturn';
import { createBasketReturn, type StoredBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import {
  basketReturnOrderImage,
  basketReturnOrderSaveAndAudit,
  checkDriverQrCode,
  getBasketReturn,
  getBasketReturns,
} from '#/trade/warehouse/basketReturn/basketReturnService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

/** A return that is being entered. */
export type BasketReturn = DocumentStore<ReturnDraft>;

/** Continues an unfinished return, or starts one for the user's own branch. */
export function beginReturn(): void {
  const draft = draftOf(basketReturnSlice);
  if (!isBasketReturnBegun(draft.get())) draft.set(basketReturnSlice.initialState);
}

interface HandOver extends Press {
  /** The content of the driver's code, if a driver takes the baskets. */
  driverCode?: string;
}

/** Returns the driver's number, which stands before the first comma. */
const driverIn = (code: string): string => code.split(',')[0]!;

/** Pictures whose upload got no reply, by the number of their application. */
const unsure = new Map<string, GalleryImage[]>();

async function storePictures(fid: string, draft: ReturnDraft): Promise<void> {
  const { images, client } = draft;
  const { bookCode: systemBookCode, userName } = getSession().user;
  const waiting = picturesOf(draft);
  if (!waiting.length) return;
  if (unsure.get(fid) === images && client) {
    const { wmsAttachementDTOS } = await getBasketReturn({ ...warehouseOf(client.branchNum), fid });
    if (wmsAttachementDTOS?.length) return;
  }
  try {
    await basketReturnOrderImage(waiting, { basketReturnOrderFid: fid, systemBookCode, userName });
  } catch (error) {
    if (isUnanswered(error)) unsure.set(fid, images);
    throw error;
  }
}

/** Returns recent applications of the store, to find one after a lost reply. */
async function findReturnsLike({ client }: ReturnDraft, at?: number): Promise<StoredBasketReturn[]> {
  if (!client?.wmsClientNum) throw new Error('the centre does not know the store');
  return getBasketReturns({
    ...timesAround(at),
    ...warehouseOf(client.branchNum),
    clientNums: [client.wmsClientNum],
    appUserName: getSession().user.userName,
    stateCodes: [],
  });
}

/** How a return is saved. It has no request id, so after a lost reply it is found by its store. */
export const basketReturnKind: SavedKind<ReturnDraft, Pick<StoredBasketReturn, 'basketReturnOrderFid'>, HandOver> = {
  number: member('basketReturnOrderFid'),
  apart: { set: (draft) => ({ ...draft, images: [] }) },
  checks: [
    (draft) => missingInReturn(draft) ?? true,
    async ({ client, basketReturnOrderFid }, { driverCode }) => {
      if (driverCode === undefined || basketReturnOrderFid || !client) return true;
      await checkDriverQrCode({ ...warehouseOf(client.branchNum), qrCodeContent: driverCode });
      return true;
    },
  ],
  async send({ baskets, client, basketReturnOrderFid }, { driverCode }) {
    // A saved return must not create a second application.
    if (basketReturnOrderFid) return { basketReturnOrderFid };
    const order = createBasketReturn(baskets, client!);
    return basketReturnOrderSaveAndAudit(
      driverCode === undefined ? order : { ...order, driverNum: driverIn(driverCode) },
    );
  },
  // A reply without a number is treated like a lost one.
  numberIn: ({ basketReturnOrderFid }) => basketReturnOrderFid,
  find: async (draft, at) => {
    const { basketReturnOrderDetails } = createBasketReturn(draft.baskets, draft.client!);
    return alike(await findReturnsLike(draft, at), 'basketReturnOrderFid', { basketReturnOrderDetails }, 'creator');
  },
  follow: storePictures,
};
