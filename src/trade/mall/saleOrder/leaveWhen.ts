import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/**
 * For forms about an order, after a failure: it may have happened all the same. Then the form closes, and the order below
 * says so. Otherwise returns the order as it is now.
 */
export async function leaveWhen<Params extends { saleOrderDetail: ZorvaneSaleOrder }>(
  { navigation, route }: ScreenProps<Params>,
  isDone: (now: ZorvaneSaleOrder) => boolean,
): Promise<ZorvaneSaleOrder | undefined> {
  // The failure itself is shown already.
  const now = await readSaleOrderDetail(route.params.saleOrderDetail.id, true).catch(() => undefined);
  if (!now || !isDone(now)) return now;
  closeScreen(navigation, route);
  return undefined;
}
