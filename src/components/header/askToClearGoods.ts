import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** Asks before all goods are taken out of a document. */
export const askToClearGoods = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '请确认是否清空商品?' }), { title: $t({ defaultMessage: '清空商品' }), type: 'clear' });
