import type { ReactNode } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { OrderFid } from '#/components/goods/OrderFid';
import { useSelection } from '#/components/hooks/useSelection';
import { CheckAll } from '#/components/input/CheckAll';
import { Modal } from '#/components/overlay/Modal';
import { ChoicePage } from '#/components/picker/ChoicePage';
import { useOffer, useWaitToast } from '#/components/picker/useOffer';
import { Text } from '#/components/text/Text';
import { type Fact, Facts } from '#/documents/DocumentRow';
import { yuanOrZero } from '#/services/fund/money';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

interface Props<Order> {
  /** Loads all orders that can be chosen, and those chosen before as they are now. */
  load: () => Promise<readonly Order[]>;
  chosen?: readonly Order[];
  numberOf: (order: Order) => string;
  /** Names an order; its number unless given. */
  titleOf?: (order: Order) => string;
  facts: (order: Order) => readonly Fact[];
  /** The order's part of the amount: the money that is open today. */
  amountOf: (order: Order) => number;
  /** Placeholder of the search field, which is left out without it. */
  placeholder?: string;
  /** Stands above the orders. */
  head?: ReactNode;
  /** Stands before the amount of the chosen orders, such as "应付金额：". */
  amountTitle?: string;
  /** Returns why the choice is refused. The text is shown, and the picker stays open. */
  check?: (orders: readonly Order[], amount: number) => string | undefined;
  submit?: string;
  /** Gets the chosen orders in the order in which they were chosen. */
  onSubmit: (orders: Order[], amount: number) => void;
}

/** Chooses the orders that a payment is about. The choice can be confirmed only after the orders have loaded. */
export function OrderPicker<Order>(props: Props<Order>) {
  const { load, numberOf } = props;
  const { data, failure, isLoading } = useOffer(load);
  useWaitToast(isLoading);
  return data ? (
    <Orders {...props} key="loaded" orders={data} />
  ) : (
    <ChoicePage
      multiple
      searches={!!props.placeholder}
      placeholder={props.placeholder}
      head={props.head}
      failure={failure}
      keyExtractor={numberOf}
      labelExtractor={numberOf}
      filter={() => true}
      isChosen={() => false}
      footer={() => null}
    />
  );
}

function Orders<Order>({
  orders,
  chosen: before = [],
  numberOf,
  titleOf = numberOf,
  head,
  amountTitle = '',
  facts,
  amountOf,
  placeholder,
  check,
  submit = $t({ defaultMessage: '确定' }),
  onSubmit,
}: Props<Order> & { orders: readonly Order[] }) {
  const known = new Set(before.map(numberOf));
  const chosen = useSelection(
    orders.filter((order) => known.has(numberOf(order))),
    numberOf,
  );
  const amount = sum(chosen.items.map(amountOf));
  const confirm = () => {
    const objection = check?.(chosen.items, amount);
    if (objection) return Modal.error(objection);
    onSubmit(chosen.items, amount);
  };
  const hasAll = chosen.hasAll(orders);
  return (
    <ChoicePage
      multiple
      data={orders}
      searches={!!placeholder}
      placeholder={placeholder}
      head={head}
      keyExtractor={numberOf}
      labelExtractor={numberOf}
      filter={(order, text) => mentions(text, numberOf(order))}
      renderItem={(order) => (
        <>
          <OrderFid>{titleOf(order)}</OrderFid>
          <Facts facts={facts(order)} />
        </>
      )}
      isChosen={chosen.has}
      onPress={chosen.press}
      // "全选" also ticks orders that the search hides, as the amount includes them.
      footer={() => (
        <SubmitFooter
          left={<CheckAll checked={hasAll} onPress={() => chosen.choose(hasAll ? [] : orders)} />}
          center={
            <Text size="h3" color="error">
              {amountTitle}
              {yuanOrZero(amount)}
            </Text>
          }
          right={submit}
          onSubmit={confirm}
        />
      )}
    />
  );
}
