import dayjs from 'dayjs';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { DashedBorder } from '#/components/page/DashedBorder';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  type StockOrderLine,
  type ZorvaneInventoryOrder,
  zorvaneInventoryOrderPage,
} from '#/trade/mall/store/zorvaneInventoryService';

interface Props {
  navigation: ScreenNavigation;
  branch_id: number;
  /** The kinds of orders to show. */
  types: { order_type: string } | { except_order_type: string };
  /** Returns the facts of a line. */
  lineFacts: (line: StockOrderLine, order: ZorvaneInventoryOrder) => readonly string[];
  /** Returns the totals that stand below an order, above its time. */
  totals?: (lines: readonly StockOrderLine[]) => string;
}

/** Today and the three days before. */
const window = (): [string, string] => [
  dayjs().subtract(3, 'day').format('YYYY-MM-DD 00:00:00'),
  dayjs().format('YYYY-MM-DD 23:59:59'),
];

/** The recent changes of one store's stock. */
export const StockOrderList = ({ navigation, branch_id, types, lineFacts, totals }: Props) => (
  <DocumentList<ZorvaneInventoryOrder>
    navigation={navigation}
    fetch={({ page, limit }) =>
      zorvaneInventoryOrderPage({
        ...types,
        page_number: page,
        page_size: limit,
        branch_ids: [branch_id],
        detail: true,
        created_at: window(),
      })
    }
    keyExtractor={({ id }) => String(id)}
    renderItem={(order) => {
      const lines = order.details ?? [];
      return (
        <Card
          header={
            <Text size="h3" color="dark" fontWeight="bold">
              {$t({ defaultMessage: '调整单号：{id}' }, { id: order.id })}
            </Text>
          }
          footer={
            <Text size="h4" color="grey">
              {totals && `${totals(lines)}\n`}
              {$t({ defaultMessage: '调整时间：{time}' }, { time: order.created_at })}
            </Text>
          }
        >
          {lines.map((line, place) => (
            <Fragment key={line.variant_id}>
              {place > 0 && (
                <View style={styles.between}>
                  <DashedBorder />
                </View>
              )}
              <Text size="h3" color="dark">
                {line.product_name}
              </Text>
              <Text size="h4" color="grey">
                {[line.barcode, ...lineFacts(line, order)].filter(Boolean).join('\n')}
              </Text>
            </Fragment>
          ))}
        </Card>
      );
    }}
  />
);

const styles = StyleSheet.create({ between: { paddingVertical: whitespace } });

/** Stock that has come from the tills. */
export const SYNCED = '调入单';
