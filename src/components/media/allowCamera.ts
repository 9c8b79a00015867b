import { cameraPermission } from '#/components/media/cameraPermission';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

/** Whether the camera may be used. The system's own question doesn't say what for, so ours comes first. */
export async function allowCamera(reason: string): Promise<boolean> {
  if (await cameraPermission.isGranted()) return true;
  const agreed = await new Promise<boolean>((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '权限功能说明' }),
      reason,
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(false) },
        { text: $t({ defaultMessage: '同意' }), onPress: () => resolve(true) },
      ],
      'warning',
      { onClose: () => resolve(false) },
    ),
  );
  return agreed && cameraPermission.request();
}
