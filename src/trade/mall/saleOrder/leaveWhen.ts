import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/**
 * Reads the order of a form again after a failure. Closes the form where the change was made all the same, and returns
 * the order otherwise.
 */
export async function leaveWhen<Params extends { saleOrderDetail: ZorvaneSaleOrder }>(
  { navigation, route }: ScreenProps<Params>,
  isDone: (now: ZorvaneSaleOrder) => boolean,
): Promise<ZorvaneSaleOrder | undefined> {
  // The failure itself is already shown.
  const now = await readSaleOrderDetail(route.params.saleOrderDetail.id).catch(() => undefined);
  if (!now || !isDone(now)) return now;
  closeScreen(navigation, route);
  return undefined;
}
