import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { CardFlow } from '#/screens/fund/contact/CardFlow';
import { twoDecimals, yuanOrZero } from '#/services/fund/money';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { CardFlowInfo, DocumentLine, FundDocument } from '#/trade/fund/contact/contactService';
import { cardLines, goodsLookOf, isDeposit, settledAmount } from '#/trade/fund/contact/documentParts';

const percent = (rate = 0): number => product(rate, 100);

const isTold = (amount: number | null | undefined): amount is number => amount !== undefined && amount !== null;

const Settled = ({ line: { initial_amount } }: { line: DocumentLine }) =>
  isTold(initial_amount) && (
    <View style={styles.line}>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '结算金额' })}
      </Text>
      <Text size="h4" color="grey">
        {yuanOrZero(initial_amount)}
      </Text>
    </View>
  );

const GoodsLine = ({ line }: { line: DocumentLine }) => (
  <ListItem>
    <View style={styles.line}>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
        {line.item_name}
      </Text>
      <Text size="h3" color="dark" fontWeight="bold">
        {`${line.quantity ?? ''}${line.item_unit ?? ''}`}
      </Text>
    </View>
    <Settled line={line} />
    <View style={styles.line}>
      <Price price={twoDecimals(line.item_price)} unit={line.item_unit} />
      <Money price={twoDecimals(line.amount)} />
    </View>
  </ListItem>
);

const FeeLine = ({ line }: { line: DocumentLine }) => (
  <ListItem>
    <View style={styles.line}>
      <Text size="h3" color="dark" style={styles.name}>
        {line.item_name}
      </Text>
      <Money price={twoDecimals(line.amount)} />
    </View>
    <Settled line={line} />
  </ListItem>
);

/** Shows a line of a card document with its settled part. */
const CardLine = ({ document, line }: { document: FundDocument; line: DocumentLine }) => (
  <InfoCard
    title={line.item_name}
    facts={
      isDeposit(document)
        ? [
            [$t({ defaultMessage: '付款金额' }), yuanOrZero(line.initial_amount)],
            [$t({ defaultMessage: '结算比例' }), `${twoDecimals(percent(line.discount_rate))}%`],
            [$t({ defaultMessage: '存款金额' }), yuanOrZero(line.deposit_money)],
            [$t({ defaultMessage: '应付金额' }), yuanOrZero(settledAmount(line))],
          ]
        : [
            [$t({ defaultMessage: '结算金额' }), yuanOrZero(line.initial_amount)],
            [$t({ defaultMessage: '结算比例' }), `${twoDecimals(percent(line.discount_rate))}%`],
            [$t({ defaultMessage: '应收金额' }), yuanOrZero(settledAmount(line))],
          ]
    }
  />
);

const Lines = <Item,>({ items, draw }: { items: readonly Item[]; draw: (item: Item) => ReactNode }) => (
  <VirtualList
    data={items}
    keyExtractor={(_, index) => String(index)}
    ListEmptyComponent={<NoData />}
    renderItem={({ item }) => draw(item)}
  />
);

interface Props {
  document: FundDocument;
  /** Deposits to cards, or payments with them. */
  flows: readonly CardFlowInfo[];
}

export function DocumentGoods({ document, flows }: Props) {
  const lines = document.order_details ?? [];
  switch (goodsLookOf(document)) {
    case 'cardFlows':
      return (
        <Lines
          items={flows}
          draw={(flow) => <CardFlow document={document} flow={flow} title={flow.card_type_name} />}
        />
      );
    case 'cardLines':
      return <Lines items={cardLines(document)} draw={(line) => <CardLine document={document} line={line} />} />;
    case 'goods':
      return <Lines items={lines} draw={(line) => <GoodsLine line={line} />} />;
    default:
      return <Lines items={lines} draw={(line) => <FeeLine line={line} />} />;
  }
}

/** Shows the ratio at which the lines of a document are settled. */
export const DocumentSettlement = ({ document }: { document: FundDocument }) => (
  <Lines
    items={document.order_details ?? []}
    draw={({ item_name = '', initial_amount, discount_rate, amount }) => (
      <InfoCard
        facts={[
          [item_name, isTold(initial_amount) ? yuanOrZero(initial_amount) : '--'],
          [$t({ defaultMessage: '结算比例' }), `${percent(discount_rate)}%`],
          [$t({ defaultMessage: '应收金额' }), yuanOrZero(amount)],
        ]}
      />
    )}
  />
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', columnGap: whitespace },
  name: { flex: 1 },
});
