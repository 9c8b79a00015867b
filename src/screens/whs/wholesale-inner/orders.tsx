import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { pickOption } from '#/components/picker/pickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { mayOpen } from '#/trade/tiles/screenRights';
import { claimState, claimType } from '#/trade/wholesale/claim/claim';
import { useOpenClaim } from '#/trade/wholesale/claim/openClaim';
import { getBranchClaims, type ListedInnerOrder } from '#/trade/wholesale/claim/whsInnerOrderService';
import { getDealerInnerReasons } from '#/trade/wholesale/portal/dealerService';

interface Filter {
  dateType: number;
  orderState: string;
  reason?: Option;
}

const noFilter: Filter = { dateType: PRESET.threeDays, orderState: '', reason: undefined };

const pickReason = ({ reason }: Filter) =>
  pickOption({
    title: $t({ defaultMessage: '选择原因' }),
    value: reason,
    fetch: async () =>
      (await getDealerInnerReasons()).map(({ reasonName, reasonCode }) => ({ label: reasonName, value: reasonCode })),
  });

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  stateFieldOf('orderState', '', [
    { value: '制单', label: $t({ defaultMessage: '制单' }) },
    { value: '待批复', label: $t({ defaultMessage: '待批复' }) },
    { value: '批复通过', label: $t({ defaultMessage: '已同意' }) },
    { value: '批复不通过', label: $t({ defaultMessage: '已拒绝' }) },
  ]),
  { key: 'reason', type: 'select', label: $t({ defaultMessage: '原因' }), group: pickReason },
];

function findClaims({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedInnerOrder[]> {
  return getBranchClaims(getSession().user.branchNum, {
    ...paging(page, limit),
    ...timesOf(filter.dateType),
    dateType: '制单时间',
    orderState: filter.orderState,
    orderFid: keywords,
    innerOrderReason: filter.reason?.label ?? '',
  });
}

/** Shows the clients' applications for returns. */
function Claims({ navigation }: ScreenProps) {
  const open = useOpenClaim();
  return (
    <DocumentList<ListedInnerOrder, Filter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '请输入客户代码、名称、单据号' }) }}
      filter={{ defaultValue: noFilter, data: fields() }}
      fetch={findClaims}
      keyExtractor={({ innerOrderFid }) => innerOrderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.innerOrderFid}
          state={claimState(order)}
          onPress={() => open(order)}
          facts={[
            [$t({ defaultMessage: '申请客户：' }), order.clientName],
            [$t({ defaultMessage: '申请类型：' }), joined(' ', claimType(order), order.innerOrderCreateTime)],
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-inner/orders',
  component: Claims,
  options: {
    title: $t({ defaultMessage: '售后申请' }),
    headerRight: () =>
      mayOpen('whs/wholesale-inner/preselect') && (
        <HeaderAdd onPress={() => navigate('whs/wholesale-inner/preselect')} />
      ),
  },
});
