import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder } from '#/services/documents/orderFields';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { noPlaces } from '#/trade/transfer/noPlaces';

/** A transfer-in order with its pictures. */
export interface OpenedTransferIn extends ReceivedOrder {
  images: GalleryImage[];
}
export interface TransferInState {
  order: OpenedTransferIn;
}

const initialState: TransferInState = {
  order: {
    ...newOrder,
    ...noPlaces,
    images: [],
    details: [],
  },
};

const holdsGoods = ({ itemQty, itemPresentUseQty }: ReceivedLine): boolean => !!(itemQty || itemPresentUseQty);

const rules = draftLines<TransferInState, ReceivedLine>({
  lines: ({ order }) => order.details,
  same: by('orderDetailNum'),
  // Goods that are corrected to nothing leave the order. Those still to come stay, such as with a remark.
  isEmpty: (line, before) => !holdsGoods(line) && (!before || holdsGoods(before)),
});

/** Holds saved orders only, as users can't create transfer-in orders by hand. */
export const transferInSlice = defineSlice({
  key: 'transferIn',
  initialState,
  reducers: {
    setItem: rules.setItem,
    setItems: rules.setItems,
  },
  work: ({ order }) => ({ name: $t({ defaultMessage: '调入单' }), lines: order.details.length }),
});
