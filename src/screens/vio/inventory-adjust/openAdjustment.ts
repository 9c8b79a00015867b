import { takeOut } from '#/documents/takeOut';
import { getImages } from '#/services/commonService/images';
import type { LineImage } from '#/trade/internalApply/internalApply';
import { type AdjustOrder, inventoryAdjustSlice } from '#/trade/inventory/inventoryAdjust';
import { getAdjustOrderDetails } from '#/trade/inventory/inventoryAdjustService';

/** Takes a saved adjustment out, with its lines and the photos of their goods. */
export function openAdjustment(row: AdjustOrder) {
  const { orderFid } = row;
  const read = async (): Promise<{ order: AdjustOrder; photos: LineImage[] }> => {
    const [details, images] = await Promise.all([
      getAdjustOrderDetails(orderFid),
      getImages('adjustment_order_image', orderFid),
    ]);
    const photos = images.map(({ systemImageId, systemImageUrl, itemNum = 0 }) => ({
      id: systemImageId,
      url: systemImageUrl,
      itemNum,
      deleted: false,
    }));
    return { order: { ...row, orderMemo: row.orderMemo ?? '', details }, photos };
  };
  return takeOut({
    id: orderFid,
    read,
    slice: inventoryAdjustSlice,
    hold: (state) => state,
    lock: '调整单',
    isOpen: ({ order }) => order.orderState === 1,
    wasOpen: row.orderState === 1,
  });
}
