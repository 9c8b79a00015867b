import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { ownBranchField, stateField } from '#/documents/list/filterFields';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import type { AdjustState } from '#/trade/stock/adjustment/inventoryAdjust';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { getAdjustOrders, type ListedAdjustment } from '#/trade/stock/adjustment/inventoryAdjustService';

interface Filter {
  date: number;
  /** 0 for all. */
  state: number;
  branch?: Option<number>;
}

const usualAdjustmentFilter: Filter = { date: PRESET.threeDays, state: 0 };

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '调整日期' }), group: dateTypes() },
  stateField('state'),
  ownBranchField(),
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedAdjustment[]> {
  const { date, state, branch } = filter;
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  return getAdjustOrders(page, limit, {
    orderFid: keywords,
    orderState: state || undefined,
    branchNums: String(branch?.value ?? own.join(',')),
    ...timesOf(date),
  });
}

interface RowProps {
  order: ListedAdjustment;
  onPress: () => void;
}

const OrderRow = ({ order, onPress }: RowProps) => {
  const isPending = order.orderState === 1;
  return (
    <DocumentRow
      number={order.orderFid}
      state={auditTag(isPending)}
      onPress={onPress}
      facts={[
        [$t({ defaultMessage: '调整门店：' }), order.branchName],
        [
          $t({ defaultMessage: '调整原因：' }),
          joined('|', order.adjustmentReasonName, inWords(order.adjustmentOrderDirection)),
        ],
        ...signatures(order),
      ]}
    />
  );
};

function Adjustments({ navigation, route }: ScreenProps<{ filter?: Partial<Filter> }>) {
  const open = useOpenDocument<ListedAdjustment, AdjustState>({
    opening: adjustmentOpening,
    show: ({ key: doc }) => navigate('vio/inventory-adjust/order', { doc }),
  });
  return (
    <DocumentList<ListedAdjustment, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入调整单号查询' }) }}
      filter={{
        defaultValue: usualAdjustmentFilter,
        initialValue: { ...usualAdjustmentFilter, ...route.params?.filter },
        data: fields(),
      }}
      bar={
        <UnfinishedCard slice={inventoryAdjustSlice} goOn={() => navigate('vio/inventory-adjust/order', THE_DRAFT)} />
      }
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => open(order)} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/orders',
  component: Adjustments,
  options: { title: $t({ defaultMessage: '调整单' }) },
});
