import { addToAlbum, hasAlbum, mayUseAlbum } from '#/components/media/album';
import { Modal } from '#/components/overlay/Modal';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';

/** Saves a picture to the phone's album and shows the outcome. */
export async function savePicture(url: string): Promise<void> {
  if (!hasAlbum()) return;
  const notice = Toast.loading($t({ defaultMessage: '保存中' }), 0, undefined, true);
  try {
    if (!(await mayUseAlbum())) return;
    await addToAlbum(url);
    Toast.success($t({ defaultMessage: '保存成功' }));
  } catch (error) {
    console.warn(error);
    Modal.error($t({ defaultMessage: '提示' }), $t({ defaultMessage: '保存失败' }));
  } finally {
    removeOverlay(notice);
  }
}
