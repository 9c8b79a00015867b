import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { branchesField, stateField } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Option, recentDateTypes } from '#/services/text/sharedEnums';
import { BILL_EDIT, billOpening } from '#/trade/production/materialBill/billDocument';
import { materialBillSlice } from '#/trade/production/materialBill/materialBill';
import { getMaterialOrders, type ListedBill } from '#/trade/production/materialBill/materialBillService';

interface Filter {
  dateType: number;
  /** 0 for all. */
  orderState: number;
  branches: Option<number>[];
}

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: recentDateTypes() },
  stateField('orderState'),
  branchesField($t({ defaultMessage: '应用门店' })),
];

const stateOf = (state: number): StateTag => {
  if (state === 1) return pendingTag();
  if (state === 7) return { type: 'error', text: $t({ defaultMessage: '已中止' }) };
  return auditedTag();
};

function findBills({ page, limit, keywords, filter }: DocumentQuery<Filter>) {
  return getMaterialOrders({
    ...timesOf(filter.dateType),
    orderState: filter.orderState || '',
    orderFid: keywords,
    applyBranchNums: filter.branches.map(({ value }) => value).join(','),
    branchNums: getSession()
      .user.branchs.map(({ branchNum }) => branchNum)
      .join(','),
    ...paging(page, limit),
  });
}

/** Shows the material bills of processed goods. */
function MaterialBills({ navigation }: ScreenProps) {
  const mayEdit = useMay(BILL_EDIT);
  const open = useOpenDocument({
    opening: billOpening,
    show: ({ key: doc }) => navigate('wms/material-bill/order', { doc }),
  });
  return (
    <DocumentList<ListedBill, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }), delay: 300 }}
      filter={{ defaultValue: { dateType: PRESET.threeDays, orderState: 0, branches: [] }, data: fields() }}
      bar={<UnfinishedCard slice={materialBillSlice} goOn={() => navigate('wms/material-bill/goods')} />}
      fetch={findBills}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(bill) => (
        <DocumentRow
          number={bill.orderFid}
          state={stateOf(bill.orderState)}
          onPress={() => open(bill)}
          facts={[
            [$t({ defaultMessage: '门店：' }), bill.branchName],
            [$t({ defaultMessage: '制单人：' }), bill.orderCreator],
            [$t({ defaultMessage: '制单时间：' }), bill.orderCreateTime],
          ]}
        />
      )}
      footer={
        mayEdit && (
          <ConfirmFooter onPress={() => navigate('wms/material-bill/preselect')}>
            {$t({ defaultMessage: '新增' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/material-bill/orders',
  component: MaterialBills,
  options: { title: $t({ defaultMessage: '物料调整单' }) },
});
