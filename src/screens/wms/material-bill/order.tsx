import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { SwipeCard } from '#/components/list/SwipeCard';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { LineCount } from '#/documents/LineCount';
import { opens, savedAs, showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate, push } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  BILL_AUDIT,
  billKind,
  billOpening,
  removeEntry,
  useBill,
  useBillOrder,
  useIsBillEditable,
} from '#/trade/production/materialBill/billDocument';
import type { MaterialBillItem } from '#/trade/production/materialBill/materialBill';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Shows a material bill with its branches and products. */
function BillOrder({ navigation }: ScreenProps) {
  const bill = useBill();
  const order = useBillOrder(bill);
  const isEditable = useIsBillEditable(order);
  const audit = useMay(BILL_AUDIT);
  const submit = useDocumentSubmit(billKind, bill, (saved) =>
    showResult({
      title: $t({ defaultMessage: '提交成功' }),
      document: savedAs(
        bill,
        saved,
        opens(
          (orderFid) => billOpening({ orderFid }),
          (doc) => navigate('wms/material-bill/order', { doc }),
        ),
      ),
      replaces: !!bill.key,
      again: { route: 'wms/material-bill/orders' },
      clear: saved.clear,
    }),
  );
  const open = (orderItem: MaterialBillItem) => {
    // Another entry may be open below, with changes that aren't in the bill yet. A double tap opens one screen.
    if (navigation.isFocused()) push('wms/material-bill/detail', { orderItem, doc: bill.key });
  };
  return (
    <KeepChanges document={bill}>
      <Page>
        <VirtualList
          data={order.details}
          extraData={isEditable}
          keyExtractor={({ itemWorkCode }) => itemWorkCode}
          ListHeaderComponent={
            <List style={{ marginBottom: whitespace }}>
              <ListItem title={$t({ defaultMessage: '应用门店' })} />
              <ListItem>
                <Text size="h4" color="grey" numberOfLines={5}>
                  {orNone(order.branchs.map(({ branchName }) => branchName).join(','))}
                </Text>
              </ListItem>
            </List>
          }
          ListEmptyComponent={<NoData type="goods" />}
          renderItem={({ item }) => (
            <EntryCard
              entry={item}
              onPress={() => open(item)}
              onRemove={isEditable ? () => removeEntry(bill, item) : undefined}
            />
          )}
        />
        {isEditable && (
          <ActionFooter
            left={<LineCount count={order.details.length} />}
            actions={[{ text: $t({ defaultMessage: '提交' }), type: 'primary', onPress: () => void submit({ audit }) }]}
          />
        )}
      </Page>
    </KeepChanges>
  );
}

interface CardProps {
  entry: MaterialBillItem;
  onPress: () => void;
  onRemove?: () => void;
}

const EntryCard = ({ entry, onPress, onRemove }: CardProps) => (
  <SwipeCard onPress={onPress} onRemove={onRemove}>
    <View style={styles.line}>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
        {entry.itemWorkName}
      </Text>
      <Text size="h4" color="grey">
        {$t(
          { defaultMessage: '最小加工量：{quantity}/{unit}' },
          { quantity: orNone(entry.itemMinQuantity), unit: entry.itemWorkUnit },
        )}
      </Text>
    </View>
    {entry.details.map((material) => (
      <View key={material.itemMaterialNum} style={styles.line}>
        <Text size="h4" color="dark" style={styles.name}>
          {material.itemMaterialName}
        </Text>
        <Text size="h4" color="grey">
          {$t(
            { defaultMessage: '单位用量：{quantity}/{unit}' },
            { quantity: material.posItemMaterialAmount ?? 0, unit: material.itemMaterialUnit },
          )}
        </Text>
      </View>
    ))}
  </SwipeCard>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingVertical: whitespace_xs,
  },
  name: { flex: 1 },
});

export const StackScreen = defineScreen({
  name: 'wms/material-bill/order',
  component: BillOrder,
  options: { title: $t({ defaultMessage: '清单' }) },
});
