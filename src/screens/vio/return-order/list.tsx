import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { stateField, suppliedBranchField, supplierField } from '#/documents/list/filterFields';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { continueReturn } from '#/screens/vio/return-order/openReturn';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { purchaseReturnOpening } from '#/trade/purchase/return/returnKind';
import { getPurchaseReturns, type ReturnRow } from '#/trade/purchase/return/returnService';

interface Filter {
  date: Duration;
  /** 0 all, 1 pending, 2 audited, 5 void. */
  state: number;
  supplier?: Option<number>;
  branch?: Option<number>;
}
const usualReturnFilter: Filter = { date: PRESET.threeDays, state: 0 };

const fields = (): FilterField<Filter>[] => [
  // Any `group`, even an empty one, makes the picker offer future days.
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '退货日期' }), group: [] },
  stateField('state', { value: 5, label: $t({ defaultMessage: '已作废' }) }),
  supplierField({ queryPool: true }),
  ...suppliedBranchField(),
];

function findReturns({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ReturnRow[]> {
  const [dateFrom, dateTo] = getDuration(filter.date);
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  return getPurchaseReturns(page, limit, {
    orderFid: keywords,
    dateFrom,
    dateTo,
    orderState: filter.state || undefined,
    supplierNums: filter.supplier?.value,
    branchNums: filter.branch ? String(filter.branch.value) : own.join(','),
  });
}

const stateOf = ({ orderState }: ReturnRow): StateTag => {
  if (orderState === 1) return pendingTag();
  if (orderState === 5) return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  return auditedTag();
};

/** Shows the returns to suppliers. */
function Returns({ navigation }: ScreenProps) {
  const open = useOpenDocument({
    opening: ({ orderFid, orderState }: ReturnRow) => purchaseReturnOpening(orderFid, orderState),
    show: ({ key: id }) => navigate('vio/return-order/order', { id }),
  });
  return (
    <DocumentList<ReturnRow, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入退货单号查询' }) }}
      filter={{ defaultValue: usualReturnFilter, data: fields() }}
      bar={<UnfinishedCard slice={purchaseBackSlice} goOn={() => continueReturn(draftOf(purchaseBackSlice))} />}
      fetch={findReturns}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={stateOf(order)}
          facts={[
            [$t({ defaultMessage: '退货门店：' }), order.branchName],
            [$t({ defaultMessage: '供应商：' }), order.supplierName],
            ...signatures(order),
          ]}
          memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
          onPress={() => open(order)}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/list',
  component: Returns,
  options: { title: $t({ defaultMessage: '退货单' }) },
});
