import { ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { confirmKnowing } from '#/documents/auditQuestion';
import { saveDocument } from '#/documents/saveDocument';
import { stockOf, unusualIn } from '#/documents/unusual';
import { talk } from '#/documents/useDocumentSubmit';
import { useStorehouses } from '#/documents/useStorehouses';
import { AppliedReturnCard } from '#/screens/vio/return-order/AppliedReturnCard';
import { type AppliedReturn, isStored, useAppliedReturns } from '#/screens/vio/return-order/appliedReturns';
import { showReturned } from '#/screens/vio/return-order/returnDone';
import { isSameRecord } from '#/services/documents/changes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReturnOrder } from '#/trade/purchase/return/purchaseReturn';
import { changePurchaseReturn, PURCHASE_RETURN_PRICE, RETURN_AUDIT } from '#/trade/purchase/return/returnDocument';
import { appliedReturn } from '#/trade/purchase/return/returnKind';
import { returnTotals } from '#/trade/purchase/return/returnLines';
import { splitInternalOrder } from '#/trade/purchase/return/returnService';

export interface Params {
  /** The number of the application. */
  orderFid: string;
  /** The returns that are made from it; read by the screen unless given. */
  orders?: ReturnOrder[];
}

type Place = Pick<ReturnOrder, 'storehouseNum' | 'storehouseName'>;

/**
 * Saves the returns one after the other. Returns whether all are stored; after a failure the next try saves the rest.
 */
async function saveAll(returns: readonly AppliedReturn[], { storehouseNum, storehouseName }: Place): Promise<boolean> {
  const audit = may(RETURN_AUDIT);
  for (const { document } of returns) {
    changePurchaseReturn(document, { storehouseNum, storehouseName });
    if (!(await saveDocument(appliedReturn, document, { audit }, talk))) return false;
  }
  return true;
}

/** Makes one return for each supplier from an application. */
function AppliedReturns({ orderFid, orders }: Required<Params>) {
  const returns = useAppliedReturns(orderFid, orders);
  const open = returns.filter(({ order }) => !isStored(order));
  const { branchNum } = useSession(({ user }) => user);
  const preferred = useSession(({ preferences }) => preferences.storehouse.purchaseBack);
  const storehouses = useStorehouses(branchNum, preferred);
  const isChanged = returns.some(({ order, applied }) => !isSameRecord(order, applied));
  useKeepChanges(isChanged && open.length > 0, () => open.some(({ document }) => !isStored(document.get().order)));

  const { run: submit } = useRequest(
    async () => {
      const storehouse = storehouses.chosen;
      const lines = open.flatMap(({ order }) => order.details);
      if (!returnTotals(lines).amount) throw new Error($t({ defaultMessage: '没有可以提交的单据' }));
      if (!storehouse) throw new Error($t({ defaultMessage: '请选择仓库' }));
      const question = $t({ defaultMessage: '提交后将生成{n}张退货单' }, { n: open.length });
      const stock = await stockOf({ branchNum, storehouseNum: storehouse.storehouseNum }, lines);
      const money = sum(open.map(({ order }) => returnTotals(order.details).money));
      const booked = { lines, money, seesMoney: may(PURCHASE_RETURN_PRICE), warnings: unusualIn(lines, { stock }) };
      const title = $t({ defaultMessage: '提交采购退货单' });
      return (await confirmKnowing(question, booked, { title })) && saveAll(open, storehouse);
    },
    { onSuccess: (isDone) => isDone && showReturned() },
  );

  return (
    <Page>
      <ScrollView contentContainerStyle={styles.content}>
        <OrderExtraInfo>
          <Text size="h1" color="#fff">
            {orderFid}
          </Text>
        </OrderExtraInfo>
        <List style={styles.list}>
          <SelectStorehouses title={$t({ defaultMessage: '退货仓库' })} {...storehouses.picker} />
        </List>
        {returns.map((each) => (
          <AppliedReturnCard key={each.applied.supplierNum} from={each} />
        ))}
      </ScrollView>
      <ConfirmFooter onPress={() => void submit()}>{$t({ defaultMessage: '提交' })}</ConfirmFooter>
    </Page>
  );
}

function ApplicationScreen({ route }: ScreenProps<Params>) {
  const { orderFid, orders: known } = route.params;
  const orders = useLoad(async () => known ?? (await splitInternalOrder(orderFid)), [known, orderFid]);
  return <Loaded from={orders}>{(found) => <AppliedReturns orderFid={orderFid} orders={found} />}</Loaded>;
}

const styles = StyleSheet.create({
  content: { paddingTop: whitespace },
  list: { marginBottom: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/return-order/internal-apply-back',
  component: ApplicationScreen,
  options: { title: $t({ defaultMessage: '采购退货' }) },
});
