import { useRef } from 'react';
import { OrderPicker } from '#/documents/OrderPicker';
import { moneyText } from '#/services/numbers/moneyText';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** What there is to know of an order that is paid in advance. */
interface Advance {
  number: string;
  creator: string;
  createTime: string;
  /** Unknown ones are shown, and can't be paid. */
  total?: number;
  /** What was paid in advance so far, where that is anything. */
  paid?: number | null;
}

interface Props<Order> {
  load: () => Promise<readonly Order[]>;
  chosen: readonly Order[];
  advanceOf: (order: Order) => Advance;
  /** Stands before amounts. */
  sign?: string;
  placeholder?: string;
  onChange: (orders: Order[], amount: number) => void;
}

/** Chooses the orders that money is received for. What is fully paid in advance isn't offered. */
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
      // They lie in the receipt as they lie in the list, whatever was ticked first.
      onSubmit={(orders, amount) =>
        onChange(
          offered.current.filter((order) => orders.includes(order)),
          amount,
        )
      }
    />
  );
}
