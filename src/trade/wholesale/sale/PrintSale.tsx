import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { SALE_PRICE } from '#/trade/wholesale/sale/sale';
import { getSaleOrder } from '#/trade/wholesale/wholesaleService';

/** Prints a sale as the back office has it. */
export function usePrintSale(): (orderFid: string) => void {
  const mayPrice = useMay(SALE_PRICE);
  const print = usePrintOrder('WHOLESALE_SALE');
  const { run: read } = useRequest(getSaleOrder, { onSuccess: (order) => void print(order, mayPrice) });
  return (orderFid) => void read(orderFid);
}

/** A printer in the title bar. */
export function PrintSale({ orderFid }: { orderFid: string }) {
  const print = usePrintSale();
  const action = { title: $t({ defaultMessage: '打印' }), icon: 'printer', onPress: () => print(orderFid) };
  return <HeaderOperators actions={[action]} />;
}
