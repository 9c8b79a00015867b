import { confirm } from '#/components/overlay/ask';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** Says why nothing can be printed yet, and leads to where that is set. */
export async function leadToSetting(
  reason: string,
  route: 'user/order-printer-setting' | 'homepage/printer-setting',
): Promise<void> {
  if (await confirm(reason, { ok: $t({ defaultMessage: '前往设置' }) })) navigate(route);
}
