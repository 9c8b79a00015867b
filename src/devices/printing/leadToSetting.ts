import { confirm } from '#/components/overlay/ask';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** Shows why printing isn't possible yet, and offers the screen with the missing setting. */
export async function leadToSetting(
  reason: string,
  route: 'user/order-printer-setting' | 'homepage/printer-setting',
): Promise<void> {
  if (await confirm(reason, { ok: $t({ defaultMessage: '前往设置' }) })) navigate(route);
}
