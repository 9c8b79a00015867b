import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { branchOption, goodsOptions, supplierOption } from '#/components/picker/optionPickers';
import { Text } from '#/components/text/Text';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { keepsDraft } from '#/documents/keepsDraft';
import { usePersistAlert } from '#/documents/usePersistAlert';
import { dateTypes, type Option } from '#/services/constants/sharedEnums';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { branchesAsked, ownBranches } from '#/trade/purchase/askedBranches';
import { continueReceipt } from '#/trade/purchase/openReceipt';
import { getOrder, getOrders, getReceiveOrderDate, type PurchaseOrderRow } from '#/trade/purchase/purchaseService';
import { purchaseReceiveSlice, type ReceiptState, type ReceiveOrder } from '#/trade/purchase/receipt';
import { isCounted, receiptOf } from '#/trade/purchase/receiptLines';
import { needsPurchaseOrder } from '#/trade/purchase/supplierRange';

interface Filter {
  dateType: Duration;
  /** 0 both, 1 nothing has come, 2 a part. */
  filterState: number;
  supplier?: Option<number>;
  goods?: Option<number>[];
  branch?: Option<number>;
}

const usual: Filter = { dateType: 1, filterState: 0 };

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  {
    key: 'filterState',
    type: 'radio',
    label: $t({ defaultMessage: '收货状态' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '未收货' }) },
      { value: 2, label: $t({ defaultMessage: '部分收货' }) },
    ],
  },
  {
    key: 'supplier',
    type: 'select',
    label: $t({ defaultMessage: '供应商' }),
    group: ({ branch }) => supplierOption({ branchNum: branch?.value ?? getSession().user.branchNum }),
  },
  {
    key: 'goods',
    type: 'multi-select',
    label: $t({ defaultMessage: '商品' }),
    group: ({ goods }) => goodsOptions(goods),
  },
  ...(getSession().user.branchRdc
    ? [
        {
          key: 'branch',
          type: 'select',
          label: $t({ defaultMessage: '门店' }),
          group: () => branchOption({ fetch: ownBranches }),
        } as const,
      ]
    : []),
];

const AUDITED = 2;

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<PurchaseOrderRow[]> {
  const [start, end] = getDuration(filter.dateType);
  return getOrders(page, limit, {
    branchNums: branchesAsked(filter.branch),
    dateFrom: `${start} 00:00:00`,
    dateTo: `${end} 23:59:59`,
    orderFid: keywords,
    orderState: AUDITED,
    filterState: filter.filterState || '1,2',
    supplierNum: filter.supplier?.value,
    itemNums: filter.goods?.length ? filter.goods.map(({ value }) => value) : undefined,
  });
}

/** Reads a purchase order as the receipt that it becomes. */
async function readReceipt(orderFid: string): Promise<ReceiveOrder> {
  const { user, preferences } = getSession();
  const reads = { queryBarcode: true, queryPosItem: true, queryFilter: true, queryParentBarcode: true };
  const order = await getOrder(orderFid, reads).catch((error) => {
    console.warn(error);
    throw new Error($t({ defaultMessage: '单据号{orderFid}查询失败' }, { orderFid }));
  });
  return receiptOf(order, user.userName, preferences.enableScanMode || preferences.enableScale);
}

const TAGS: Record<string, StateTag['type']> = { 未收货: 'error', 部分收货: 'warning' };

const OrderRow = ({ order, onPress }: { order: PurchaseOrderRow; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={{ type: TAGS[order.orderStatusName ?? ''] ?? 'process', text: order.orderStatusName ?? '' }}
    facts={[
      [
        $t({ defaultMessage: '供应商：' }),
        <Text key="supplier" size="h4" color="primary">
          {order.supplierName}
        </Text>,
      ],
      [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
    ]}
    onPress={onPress}
  />
);

const hasCounts = ({ order }: ReceiptState): boolean => isCounted(order);

/** The purchase orders that goods are still to come for. */
function OrdersToReceive({ navigation }: ScreenProps) {
  const receipt = draftOf(purchaseReceiveSlice);
  usePersistAlert(purchaseReceiveSlice, hasCounts, () => continueReceipt(receipt));

  /** Whoever has counted already chooses between that receipt and the new one. */
  const begin = async (order: ReceiveOrder, stateName?: string) => {
    const keeps =
      hasCounts(receipt.get()) && (await keepsDraft({ text: $t({ defaultMessage: '有未完成单据，是否前往' }) }));
    if (keeps === undefined) return;
    if (!keeps) receipt.set({ order });
    continueReceipt(receipt, keeps ? undefined : stateName);
  };
  const loading = { toast: $t({ defaultMessage: '加载中' }) };
  const { run: open } = useRequest(
    async ({ orderFid, branchNum, orderStatusName }: PurchaseOrderRow) => {
      const [order, receiveOrderDate] = await Promise.all([readReceipt(orderFid), getReceiveOrderDate({ branchNum })]);
      return { order: { ...order, receiveOrderDate }, orderStatusName };
    },
    { ...loading, onSuccess: ({ order, orderStatusName }) => void begin(order, orderStatusName) },
  );
  const { run: read } = useRequest(readReceipt, loading);
  const scan = async (code: string) => {
    const order = await read(code);
    if (!order) return Scanner.error();
    void Scanner.success();
    await begin(order);
  };

  return (
    <DocumentList<PurchaseOrderRow, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入采购订单号查询' }), onScan: scan }}
      filter={{ defaultValue: usual, data: fields(), scrollable: true }}
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => void open(order)} />}
    />
  );
}

/** The way to a receipt without a purchase order, where that is allowed. */
const AddReceipt = () =>
  needsPurchaseOrder() ? null : (
    <HeaderOperators
      actions={[
        {
          title: $t({ defaultMessage: '新增' }),
          icon: 'edit',
          onPress: () => navigate('vio/purchase-receive/preselect'),
        },
      ]}
    />
  );

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/list',
  component: OrdersToReceive,
  options: { title: $t({ defaultMessage: '采购收货' }), headerRight: () => <AddReceipt /> },
});
