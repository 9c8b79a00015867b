import { takeOut } from '#/documents/takeOut';
import { type GalleryImage, getImages, type StoredImage } from '#/services/commonService/images';
import { uuid } from '#/services/platform/runtime';
import { authUser } from '#/services/rules/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type TransferOutOrder, transferOutSlice } from '#/trade/transferOut/transferOut';
import { getTransferOutOrder } from '#/trade/transferOut/transferOutService';

export const storedPicture = ({ systemImageId, systemImageUrl }: StoredImage): GalleryImage => ({
  id: systemImageId,
  url: systemImageUrl,
  deleted: false,
});

async function read(id: string): Promise<TransferOutOrder> {
  const [order, images] = await Promise.all([getTransferOutOrder(id), getImages('out_order_image', id)]);
  return { ...order, orderMemo: order.orderMemo ?? '', orderUuid: uuid(), images: images.map(storedPicture) };
}

/** Takes a saved transfer out, so that its screens can change it as they change a draft. */
export async function openTransfer(id: string) {
  if (!authUser(getSession().user.privileges, '调出单查看')) {
    throw new Error($t({ defaultMessage: '无调出单查询权限，请联系管理员' }));
  }
  return takeOut<TransferOutOrder>({
    id,
    read: () => read(id),
    slice: transferOutSlice,
    hold: (order) => ({ order }),
    lock: '调出单',
    isOpen: ({ orderState }) => orderState === 1,
  });
}
