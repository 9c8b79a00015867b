import { addToAlbum, hasAlbum, mayUseAlbum } from '#/components/media/album';
import { during } from '#/components/overlay/during';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';

/** Saves a picture to the phone's album and shows the outcome. */
export async function savePicture(url: string): Promise<void> {
  if (!hasAlbum()) return;
  const save = async () => {
    if (!(await mayUseAlbum())) return;
    await addToAlbum(url);
    Toast.success($t({ defaultMessage: '保存成功' }));
  };
  try {
    await during($t({ defaultMessage: '保存中' }), save());
  } catch (error) {
    console.warn(error);
    Modal.error($t({ defaultMessage: '保存失败' }));
  }
}
