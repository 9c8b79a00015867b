import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { branchOptions } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { dateTypes, type Option } from '#/services/constants/sharedEnums';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { authUser } from '#/services/rules/authority';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getBranchProcessOrders, type ListedProcess } from '#/trade/branchProcess/branchProcessService';
import { PROCESS_EDIT, processOpening } from '#/trade/branchProcess/processDocument';

export interface Params {
  refresh?: boolean;
}

interface Filter {
  dateType: number;
  /** Sent as it stands; the empty text for all. */
  state: string;
  branches: Option<number>[];
}
const usual: Filter = { dateType: 1, state: '', branches: [] };

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
  {
    key: 'state',
    type: 'radio',
    label: $t({ defaultMessage: '单据状态' }),
    group: [
      { value: '', label: $t({ defaultMessage: '全部' }) },
      { value: '待审核', label: $t({ defaultMessage: '待审核' }) },
      { value: '已审核', label: $t({ defaultMessage: '已审核' }) },
    ],
  },
  {
    key: 'branches',
    type: 'multi-select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ branches }) => branchOptions(branches),
  },
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>) {
  const [start, end] = getDuration(filter.dateType);
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  const chosen = filter.branches.map(({ value }) => value);
  return getBranchProcessOrders({
    dateFrom: `${start} 00:00:00`,
    dateTo: `${end} 23:59:59`,
    state: filter.state,
    fid: keywords,
    branchNums: (chosen.length ? chosen : own).join(','),
    ...paging(page, limit),
  });
}

/** Goods that the branches have made. */
function Processes({ navigation }: ScreenProps<Params>) {
  const mayEdit = useSession(({ user }) => authUser(user.privileges, PROCESS_EDIT));
  const open = useOpenDocument({
    opening: processOpening,
    show: ({ key: doc }) => navigate('vio/branch-process/order', { doc }),
  });
  return (
    <DocumentList<ListedProcess, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单号查询' }), delay: 500 }}
      filter={{ defaultValue: usual, data: fields() }}
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={
            order.state.stateCode === 1
              ? { type: 'warning', text: $t({ defaultMessage: '待审核' }) }
              : { type: 'process', text: $t({ defaultMessage: '已审核' }) }
          }
          onPress={() => open(order)}
          facts={[
            [$t({ defaultMessage: '加工门店：' }), order.branchName],
            [$t({ defaultMessage: '制单人：' }), order.creator],
            [$t({ defaultMessage: '制单时间：' }), order.createTime],
          ]}
        />
      )}
      footer={
        mayEdit && (
          <ConfirmFooter onPress={() => navigate('vio/branch-process/preselect')}>
            {$t({ defaultMessage: '新增加工入库' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/branch-process/orders',
  component: Processes,
  options: { title: $t({ defaultMessage: '门店加工' }) },
});
