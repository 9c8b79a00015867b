import { Modal } from '#/components/overlay/Modal';
import { showResult } from '#/documents/resultPage';
import { errorCode, messageOf, RequestError } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { Delivery } from '#/trade/purchase/supplierDelivery/deliveryDocument';

const LIST = {
  text: $t({ defaultMessage: '继续操作' }),
  route: 'vio/supplier-delivery/orders',
} as const;

/** The way on from a delivery that is saved, received or void. */
export const showDeliveryDone = (
  { key }: Delivery,
  title = $t({ defaultMessage: '提交成功' }),
  clear?: () => void,
): void => showResult({ title, again: LIST, replaces: !!key, clear });

const HAS_ORDER = 20005;

/** The back office has made the delivery before: it stands in the list, and the draft is done with. */
export function tellStored({ key, slice, set }: Delivery, error: unknown): boolean {
  const isStored =
    errorCode(error) === HAS_ORDER &&
    error instanceof RequestError &&
    !!error.response?.data.msg?.includes('已生成供应商直送单');
  if (!isStored) return false;
  if (!key) set(slice.initialState);
  const toList = { text: $t({ defaultMessage: '确定' }), onPress: () => navigate(LIST.route) };
  Modal.alert($t({ defaultMessage: '提示' }), messageOf(error), [toList]);
  return true;
}
