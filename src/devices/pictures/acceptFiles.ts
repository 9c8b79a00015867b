import { Modal } from '#/components/overlay/Modal';
import { isTooLarge } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { $t } from '#/services/text/intl';

/** Whether the picked files may be added. Shows a message if one is too large for the server. */
export function acceptFiles(files: readonly PickedFile[]): boolean {
  const isAccepted = !files.some(isTooLarge);
  if (!isAccepted) Modal.error($t({ defaultMessage: '文件大小不允许超过50M' }));
  return isAccepted;
}
