import { cameraPermission } from '#/components/media/cameraPermission';
import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** Returns whether the camera may be used. The app explains the reason before the system asks for the permission. */
export async function allowCamera(reason: string): Promise<boolean> {
  if (await cameraPermission.isGranted()) return true;
  const manner = { title: $t({ defaultMessage: '权限功能说明' }), ok: $t({ defaultMessage: '同意' }) };
  return (await confirm(reason, manner)) && cameraPermission.request();
}
