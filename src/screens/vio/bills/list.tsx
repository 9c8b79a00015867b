import { useState } from 'react';
import { View } from 'react-native';
import { oneDay, Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { CardTabs } from '#/components/page/CardTabs';
import { LoadFailure } from '#/components/page/LoadFailure';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { branchOptions } from '#/components/picker/optionPickers';
import { pickOptions } from '#/components/picker/pickers';
import { SelectBranches } from '#/components/picker/SelectBranches';
import { useWaitToast } from '#/components/picker/useOffer';
import { Text } from '#/components/text/Text';
import { BillRow } from '#/screens/vio/bills/BillRow';
import type { BranchOffer } from '#/services/branch/branchChoice';
import { FRANCHISE } from '#/services/branch/receivingBranches';
import { twoDecimals } from '#/services/fund/money';
import { messageOf } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { hasFeature } from '#/services/session/features';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { ACCOUNT_TYPES } from '#/trade/fund/bill/billDocument';
import { billColumns, summaryCards } from '#/trade/fund/bill/billFigures';
import { getBranchRdc } from '#/trade/fund/bill/billsService';
import { type BillFilter, findBillsOf } from '#/trade/fund/bill/findBillsOf';

/** Returns the filter for centres and kinds of bills. */
function useBillFilter() {
  const { data: centres = [] } = useLoad(getBranchRdc);
  return useFilter<BillFilter>({
    defaultValue: { branchRDC: [], accountTypes: [] },
    data: [
      ...(hasFeature('ownCentreBill')
        ? []
        : [
            {
              key: 'branchRDC' as const,
              type: 'multi-select' as const,
              label: $t({ defaultMessage: '配送中心' }),
              group: ({ branchRDC }: BillFilter) => branchOptions(branchRDC, { data: centres, required: false }),
            },
          ]),
      {
        key: 'accountTypes',
        type: 'multi-select',
        label: $t({ defaultMessage: '账款类型' }),
        group: ({ accountTypes: value }) =>
          pickOptions({
            title: $t({ defaultMessage: '选择原因' }),
            value,
            fetch: async () => wordOptions(ACCOUNT_TYPES),
          }),
      },
    ],
  });
}

/** Shows the debts of a franchise branch to its distribution centre, by document. */
function Bills({ navigation }: ScreenProps) {
  const user = useSession((session) => session.user);
  const side = user.branchRdc ? 'receivable' : 'payable';
  const franchises = user.branchs.filter(({ branchType }) => branchType === FRANCHISE);
  const [branch, setBranch] = useState<BranchOffer | undefined>(
    () => franchises.find(({ branchNum }) => branchNum === user.branchNum) ?? franchises[0],
  );
  const [period, setPeriod] = useState(oneDay);
  const filter = useBillFilter();
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);

  const branchNum = branch?.branchNum;
  const { data, error, isLoading, reload } = useLoad(
    async () => (branchNum === undefined ? undefined : findBillsOf(branchNum, period, filter.state)),
    [branchNum, period, filter.state],
  );
  useWaitToast(isLoading);
  const bills = branch ? data?.bills : [];
  const amountOf = (value: number) => (data ? twoDecimals(value) : branch ? '--' : value);
  const hasTypes = filter.state.accountTypes.length > 0;
  const columns = billColumns(side, hasTypes);

  return (
    <Page>
      <Queries
        value={period}
        onChange={setPeriod}
        other={
          <SelectBranches
            value={branch ? [branch] : []}
            data={franchises}
            multiple={false}
            onChange={([chosen]) => chosen && setBranch(chosen)}
          />
        }
      />
      <View>
        <CardTabs
          size="sm"
          data={summaryCards(side, hasTypes, data?.summary, !data)}
          renderItem={({ item: { label, value } }) => (
            <>
              <Text size="h3" color="grey">
                {label}
              </Text>
              <Text size="h1" color="dark">
                {amountOf(value)}
              </Text>
            </>
          )}
        />
      </View>
      {error === undefined ? (
        <VirtualList
          data={bills}
          extraData={columns}
          keyExtractor={({ orderNo }) => orderNo}
          ListEmptyComponent={
            bills && <NoData text={branch ? undefined : $t({ defaultMessage: '只有加盟门店才有往来账款' })} />
          }
          renderItem={({ item }) => <BillRow bill={item} columns={columns} />}
        />
      ) : (
        <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />
      )}
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/bills/list',
  component: Bills,
  options: { title: $t({ defaultMessage: '往来账款' }) },
});
