import { View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { FrozenTable, type TableHead } from '#/components/table/FrozenTable';
import { Text } from '#/components/text/Text';
import { yuanOrZero } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import type { CardFlowInfo, FundDocument } from '#/trade/fund/contact/contactService';
import { isDeposit } from '#/trade/fund/contact/documentParts';

interface Props {
  document: FundDocument;
  flow: CardFlowInfo;
  title?: string;
  day?: string;
  /** Adds the name of each amount. */
  isNamed?: boolean;
}

/** Shows a deposit to cards, or a payment with them. */
export function CardFlow({ document, flow, title, day, isNamed }: Props) {
  const amounts = isDeposit(document)
    ? ([
        [$t({ defaultMessage: '付款金额' }), flow.deposit_cash],
        [$t({ defaultMessage: '存款金额' }), flow.deposit_money],
      ] as const)
    : ([[$t({ defaultMessage: '结算金额' }), flow.consume_money]] as const);
  return (
    <ListItem
      extra={amounts.map(([name, amount]) => (
        <Text key={name} size="h3" color="dark">
          {`${isNamed ? `${name} ` : ''}${yuanOrZero(amount)}`}
        </Text>
      ))}
    >
      <View>
        <Text size="h3" color="dark">
          {title}
        </Text>
        {day && (
          <Text size="h4" color="grey">
            {day}
          </Text>
        )}
      </View>
    </ListItem>
  );
}

type Column = readonly [head: TableHead, field: keyof CardFlowInfo];

/** Shows all flows as a table. */
export function CardFlowTable({ document, flows }: { document: FundDocument; flows: readonly CardFlowInfo[] }) {
  const amounts: Column[] = isDeposit(document)
    ? [
        [{ name: $t({ defaultMessage: '付款金额' }) }, 'deposit_cash'],
        [{ name: $t({ defaultMessage: '存款金额' }) }, 'deposit_money'],
      ]
    : [[{ name: $t({ defaultMessage: '消费金额' }) }, 'consume_money']];
  const columns: Column[] = [
    [{ name: $t({ defaultMessage: '单据类型' }) }, 'order_type'],
    [{ name: $t({ defaultMessage: '门店' }) }, 'branch_name'],
    ...amounts,
    [{ name: $t({ defaultMessage: '卡类型' }) }, 'card_type_name'],
  ];
  return (
    <FrozenTable
      title={{ name: $t({ defaultMessage: '营业日' }) }}
      columns={columns.map(([head]) => head)}
      rows={flows.map((flow, index) => ({
        key: String(index),
        name: flow.bizday,
        cells: columns.map(([, field]) => String(flow[field] ?? '')),
      }))}
    />
  );
}
