import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { moneyFact } from '#/documents/moneyFact';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { documentLink } from '#/trade/tiles/documentLink';
import { type AssociatedOrder, getTransferResults } from '#/trade/transfer/in/chainTransferService';
import { TRANSFER_PRICE } from '#/trade/transfer/out/transferDocument';

export interface Params {
  /** The number of a transfer-out order. */
  orderFid: string;
}

const ALL = '全部';
interface Filter {
  type: typeof ALL | AssociatedOrder['orderType'];
}

const types = (): { value: Filter['type']; label: string }[] => [
  { value: ALL, label: $t({ defaultMessage: '全部' }) },
  { value: '要货单', label: $t({ defaultMessage: '要货单' }) },
  { value: '调出单', label: $t({ defaultMessage: '调出单' }) },
  { value: '调入单', label: $t({ defaultMessage: '调入单' }) },
];

/** Returns the documents of a type. The back office has no filter for it, so all pages are read. */
async function findOfType(orderFid: string, type: Filter['type'], limit: number): Promise<AssociatedOrder[]> {
  const found: AssociatedOrder[] = [];
  for (let page = 1; ; page += 1) {
    const rows = await getTransferResults(orderFid, paging(page, limit));
    found.push(...rows.filter(({ orderType }) => orderType === type));
    if (rows.length < limit) return found;
  }
}

/** Shows the documents related to a transfer. */
function AssociatedOrders({ navigation, route }: ScreenProps<Params>) {
  const { orderFid: outOrderFid } = route.params;
  const find = async ({ page, limit, filter: { type } }: DocumentQuery<Filter>) => {
    if (type === ALL) return getTransferResults(outOrderFid, paging(page, limit));
    return page === 1 ? findOfType(outOrderFid, type, limit) : [];
  };
  return (
    <DocumentList<AssociatedOrder, Filter>
      navigation={navigation}
      filter={{
        defaultValue: { type: ALL },
        data: [{ key: 'type', type: 'radio', label: $t({ defaultMessage: '单据类型' }), group: types() }],
      }}
      fetch={find}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          facts={[
            [$t({ defaultMessage: '单据类型：' }), types().find(({ value }) => value === order.orderType)?.label],
            [$t({ defaultMessage: '审核人：' }), order.orderAuditor],
            [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
            moneyFact(order.money ?? 0, TRANSFER_PRICE),
          ]}
          onPress={documentLink(order.orderType, order.orderFid)}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/associated-order',
  component: AssociatedOrders,
  options: { title: $t({ defaultMessage: '关联单据' }) },
});
