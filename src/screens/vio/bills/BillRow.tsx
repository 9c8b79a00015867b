import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { SortedItem, type SortKey } from '#/components/money/SortedItem';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { billTypeOf } from '#/trade/fund/bill/billDocument';
import type { SettlementBill } from '#/trade/fund/bill/billsService';

/** Shows one bill of the account. */
export const BillRow = ({ bill, columns }: { bill: SettlementBill; columns: readonly SortKey[] }) => (
  <ListItem onPress={() => navigate('vio/bills/detail', { bill })}>
    <View style={styles.head}>
      <Text size="h3" color="primary">
        {billTypeOf(bill)}
      </Text>
      {!!bill.orderDate && (
        <Text size="h4" color="grey">
          {dayjs(bill.orderDate).format('YYYY-MM-DD')}
        </Text>
      )}
    </View>
    <SortedItem item={{ ...bill }} name={bill.orderNo} sort={columns} active={0} sortable={false} noWrapper />
  </ListItem>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
});
