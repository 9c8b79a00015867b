import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import type { PrintableOrder, TPrintOrderType } from '#/devices/printing/printedOrder';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
import { getWholesaleReturn } from '#/trade/wholesale/return/wholesaleBackService';
import { SALE_PRICE } from '#/trade/wholesale/sale/sale';
import { getSaleOrder } from '#/trade/wholesale/sale/saleService';

interface Printed {
  receipt: TPrintOrderType;
  read: (number: string) => Promise<PrintableOrder>;
  /** The right to see the prices. */
  priceRight: string;
}

export const PRINTED_SALE: Printed = {
  receipt: 'WHOLESALE_SALE',
  read: (number) => getSaleOrder(number),
  priceRight: SALE_PRICE,
};
export const PRINTED_RETURN: Printed = {
  receipt: 'WHOLESALE_RETURN',
  read: getWholesaleReturn,
  priceRight: WHOLESALE_RETURN_PRICE,
};

/**
 * Returns a function that prints a document. With a number the document is read first. One with unsaved changes is
 * passed as a whole, and so is a deleted one, which can't be read.
 */
export function usePrintDocument({ receipt, read, priceRight }: Printed): (given: string | PrintableOrder) => void {
  const mayPrice = useMay(priceRight);
  const print = usePrintOrder(receipt);
  const { run } = useRequest(
    async (given: string | PrintableOrder) => (typeof given === 'string' ? read(given) : given),
    { onSuccess: (order) => void print(order, mayPrice) },
  );
  return (given) => void run(given);
}

/** A print button in the title bar. */
export function PrintDocument({ kind, document }: { kind: Printed; document: string | PrintableOrder }) {
  const print = usePrintDocument(kind);
  const action = { title: $t({ defaultMessage: '打印' }), icon: 'printer', onPress: () => print(document) };
  return <HeaderOperators actions={[action]} />;
}
