import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { supplierOption } from '#/components/picker/optionPickers';
import { pendingTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { branchesField, goodsField, stateField } from '#/documents/list/filterFields';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { moneyFact } from '#/documents/moneyFact';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { showDelivery, showDeliveryReceipt } from '#/screens/vio/supplier-delivery/deliveryDone';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import type { Option } from '#/services/text/sharedEnums';
import { getPurchaseOrders, type PurchaseOrderRow } from '#/trade/purchase/order/purchaseService';
import {
  beginDeliveryReceipt,
  continueDeliveryReceipt,
  deliveryOpening,
} from '#/trade/purchase/supplierDelivery/deliveryKind';
import {
  DELIVERY_AUDITED,
  DELIVERY_MAKING,
  DELIVERY_PRICE,
  DELIVERY_RECEIVED,
  DELIVERY_VOIDED,
  roleNameOf,
  roleOf,
  useRole,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import {
  DIRECT_DELIVERY,
  deliveryReceiptSlice,
  supplierDeliverySlice,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';

interface Filter {
  date: Duration;
  supplier?: Option<number>;
  /** The receiving branches. */
  branches?: Option<number>[];
  /** 0 for all. */
  state: number;
  /** Empty for all. */
  filterState: number | '';
  goods?: Option<number>[];
}

function usualFilter(): Filter {
  const { user } = getSession();
  const isShop = roleNameOf(user) === 'store' && user.branchNum !== HEAD_OFFICE;
  return {
    date: PRESET.threeDays,
    state: 0,
    filterState: '',
    branches: isShop ? [{ value: user.branchNum, label: user.branchName }] : [],
    goods: [],
  };
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '制单日期' }) },
  { key: 'supplier', type: 'select', label: $t({ defaultMessage: '供应商' }), group: () => supplierOption() },
  branchesField($t({ defaultMessage: '收货门店' })),
  ...(roleNameOf(getSession().user) === 'centre'
    ? [stateField('state', { value: DELIVERY_VOIDED, label: $t({ defaultMessage: '已作废' }) })]
    : []),
  {
    key: 'filterState',
    type: 'radio',
    label: $t({ defaultMessage: '收货状态' }),
    group: [
      { value: '', label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '未收货' }) },
      { value: 3, label: $t({ defaultMessage: '收货完成', description: 'state' }) },
    ],
  },
  goodsField(),
];

const numbersOf = (options: Option<number>[] = []): number[] => options.map(({ value }) => value);

function findDeliveries({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<PurchaseOrderRow[]> {
  const { date, supplier, branches, state, filterState, goods } = filter;
  const { user } = getSession();
  return getPurchaseOrders(page, limit, {
    ...roleOf(user).scope(user, numbersOf(branches).join(',') || undefined, state),
    orderFid: keywords,
    ...timesOf(date),
    filterState: filterState || undefined,
    supplierNum: supplier?.value,
    orderType: DIRECT_DELIVERY,
    itemNums: numbersOf(goods),
  });
}

const STATES = (): Record<number, StateTag> => ({
  [DELIVERY_MAKING]: pendingTag(),
  [DELIVERY_RECEIVED]: { type: 'process', text: $t({ defaultMessage: '已收货' }) },
  [DELIVERY_VOIDED]: { type: 'disabled', text: $t({ defaultMessage: '已作废' }) },
});
const stateOf = ({ orderState }: PurchaseOrderRow): StateTag =>
  STATES()[orderState] ?? { type: 'error', text: $t({ defaultMessage: '未收货' }) };

function DeliveryRow({ order, onPress }: { order: PurchaseOrderRow; onPress: () => void }) {
  const role = useRole();
  return (
    <DocumentRow
      number={order.orderFid}
      state={stateOf(order)}
      facts={[
        [$t({ defaultMessage: '供应商：' }), order.supplierName],
        [$t({ defaultMessage: '订货门店：' }), order.branchName],
        [$t({ defaultMessage: '收货门店：' }), joined(' | ', order.receiveBranchCode, order.receiveBranchName)],
        ...signatures(order),
        moneyFact(role.money(order) ?? 0, DELIVERY_PRICE),
      ]}
      onPress={onPress}
    />
  );
}

/** Shows the deliveries from suppliers to stores. */
function Deliveries({ navigation }: ScreenProps) {
  const role = useRole();
  const mayBegin = useMay(role.begin.right);
  const open = useOpenDocument({ opening: deliveryOpening, show: ({ key }) => showDelivery(key) });
  const { run: goOn } = useRequest(continueDeliveryReceipt, { onSuccess: showDeliveryReceipt });
  const { run: receive } = useRequest(beginDeliveryReceipt, { onSuccess: showDeliveryReceipt });
  const receipt = { slice: deliveryReceiptSlice, goOn };
  const press = async (order: PurchaseOrderRow) => {
    const waits = role.worksOn === DELIVERY_AUDITED && order.orderState === DELIVERY_AUDITED;
    if (!waits) open(order);
    else if (order.orderStatusName === '中止') Modal.error($t({ defaultMessage: '已中止的单据不能操作' }));
    else if (await mayReplace(receipt, { about: order.orderFid })) void receive(order.orderFid);
  };
  return (
    <DocumentList<PurchaseOrderRow, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入订单号查询' }) }}
      filter={{ defaultValue: usualFilter(), data: fields() }}
      bar={
        <>
          <UnfinishedCard
            slice={supplierDeliverySlice}
            goOn={() => navigate('vio/supplier-delivery/goods', THE_DRAFT)}
          />
          <UnfinishedCard {...receipt} />
        </>
      }
      fetch={findDeliveries}
      totals={[moneyOfAll($t({ defaultMessage: '金额：' }), role.totalMoney, DELIVERY_PRICE)]}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <DeliveryRow order={order} onPress={() => void press(order)} />}
      footer={mayBegin && <ConfirmFooter onPress={() => navigate(role.begin.route)}>{role.begin.text()}</ConfirmFooter>}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/orders',
  component: Deliveries,
  options: { title: $t({ defaultMessage: '供应商直送单' }) },
});
