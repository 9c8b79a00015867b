import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import { inOwnBranches, userOption } from '#/components/picker/optionPickers';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { branchesField } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { WHOLE_LIST } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import {
  businessDay,
  type CashierDepositOrder,
  isDepositPending,
  seesAllCashiers,
  shiftKey,
} from '#/trade/till/deposit/cashierDeposit';
import { getOrder, getOrders } from '#/trade/till/deposit/cashierDepositService';

const ALL = -1;

interface Filter {
  date: number;
  state: number;
  user?: Option<number>;
  branches?: Option<number>[];
}
const usualDepositFilter: Filter = { date: PRESET.threeDays, state: ALL };

const ownBranches = (): number[] => getSession().user.branchs.map(({ branchNum }) => branchNum);

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '营业日' }), group: dateTypes() },
  {
    key: 'state',
    type: 'radio',
    label: $t({ defaultMessage: '状态' }),
    group: [
      { value: ALL, label: $t({ defaultMessage: '全部' }) },
      { value: 0, label: $t({ defaultMessage: '待审核' }) },
      { value: 1, label: $t({ defaultMessage: '已审核' }) },
    ],
  },
  ...(seesAllCashiers()
    ? [
        {
          key: 'user' as const,
          type: 'select' as const,
          label: $t({ defaultMessage: '收银员' }),
          group: ({ user }: Filter) => userOption(user, inOwnBranches()),
        },
      ]
    : []),
  branchesField(),
];

function findDeposits({ filter }: DocumentQuery<Filter>): Promise<CashierDepositOrder[]> {
  const { date, state, user, branches } = filter;
  return getOrders({
    ...timesOf(date),
    userId: seesAllCashiers() ? user?.value : Number(getSession().user.userId),
    state: state === ALL ? undefined : state,
    branchNums: branches?.length ? branches.map(({ value }) => value) : ownBranches(),
  });
}

/** Shows the takings that cashiers have handed in after their shifts. */
function Deposits({ navigation }: ScreenProps) {
  const { run: open } = useRequest(getOrder, {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (order) => navigate('payment-counter/order', { order }),
  });
  return (
    <DocumentList<CashierDepositOrder, Filter>
      navigation={navigation}
      limit={WHOLE_LIST}
      filter={{ defaultValue: usualDepositFilter, data: fields() }}
      fetch={findDeposits}
      keyExtractor={shiftKey}
      renderItem={(order) => (
        <DocumentRow
          number={$t({ defaultMessage: '第{shift}班' }, { shift: order.shiftTableNum })}
          state={auditTag(isDepositPending(order))}
          facts={[
            [$t({ defaultMessage: '营业日：' }), businessDay(order)],
            [$t({ defaultMessage: '收银员：' }), order.shiftTableUserName],
            [$t({ defaultMessage: '门店：' }), order.branchName],
          ]}
          onPress={() => void open(order)}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'payment-counter/orders',
  component: Deposits,
  options: { title: $t({ defaultMessage: '收银缴款' }) },
});
