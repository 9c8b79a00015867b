import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { bookedMoney } from '#/services/documents/lineMoney';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
import { getWholesaleReturn } from '#/trade/wholesale/return/wholesaleBackService';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';

/** The number of a return, which is read anew, or the record of one that is gone. */
type Printed = string | WholesaleReturnOrder;

/** Prints returns as the back office has them. */
export function usePrintReturn(): (given: Printed) => void {
  const mayPrice = useMay(WHOLESALE_RETURN_PRICE);
  const print = usePrintOrder('WHOLESALE_RETURN');
  const { run: read } = useRequest(
    async (given: Printed) => (typeof given === 'string' ? getWholesaleReturn(given) : given),
    {
      onSuccess(order) {
        const details = order.details.map((line) => ({ ...line, itemMoney: bookedMoney(line) }));
        void print({ ...order, details }, mayPrice);
      },
    },
  );
  return (given) => void read(given);
}

/** A printer in the title bar. */
export function PrintReturn({ order }: { order: Printed }) {
  const print = usePrintReturn();
  const action = { title: $t({ defaultMessage: '打印' }), icon: 'printer', onPress: () => print(order) };
  return <HeaderOperators actions={[action]} />;
}
