import { useRef } from 'react';
import { OrderPicker } from '#/documents/OrderPicker';
import { moneyText } from '#/services/numbers/moneyText';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** An order that is paid in advance, for its row. */
interface Advance {
  number: string;
  creator: string;
  createTime: string;
  /** Orders without a total are shown, but can't be paid. */
  total?: number;
  /** The money that was paid in advance so far. */
  paid?: number | null;
}

interface Props<Order> {
  load: () => Promise<readonly Order[]>;
  chosen: readonly Order[];
  advanceOf: (order: Order) => Advance;
  /** Precedes amounts. */
  sign?: string;
  placeholder?: string;
  onChange: (orders: Order[], amount: number) => void;
}

/** Chooses the orders that a receipt is for. Orders that are fully paid in advance aren't offered. */
export function AdvancedOrders<Order>({ load, chosen, advanceOf, sign = '', placeholder, onChange }: Props<Order>) {
  const offered = useRef<readonly Order[]>([]);
  const paidOf = (order: Order) => advanceOf(order).paid ?? 0;
  return (
    <OrderPicker
      load={async () => {
        offered.current = (await load()).filter((order) => paidOf(order) !== advanceOf(order).total);
        return offered.current;
      }}
      chosen={chosen}
      numberOf={(order) => advanceOf(order).number}
      amountOf={(order) => difference(advanceOf(order).total ?? paidOf(order), paidOf(order))}
      facts={(order) => {
        const { creator, createTime, total } = advanceOf(order);
        return [
          [$t({ defaultMessage: '制单人：' }), creator],
          [$t({ defaultMessage: '制单时间：' }), createTime],
          [$t({ defaultMessage: '单据金额：' }), `${sign}${moneyText(total)}`],
          [$t({ defaultMessage: '预付金额：' }), `${sign}${moneyText(paidOf(order))}`],
        ];
      }}
      placeholder={placeholder}
      // The receipt holds the orders in the order of the list, and not in that of ticking.
      onSubmit={(orders, amount) =>
        onChange(
          offered.current.filter((order) => orders.includes(order)),
          amount,
        )
      }
    />
  );
}
