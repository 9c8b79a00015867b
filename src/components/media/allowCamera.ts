import { cameraPermission } from '#/components/media/cameraPermission';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

/** Returns whether the camera may be used. The app explains the reason before the system asks for the permission. */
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
