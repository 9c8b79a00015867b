import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Money } from '#/components/money/Money';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { UserCenterBranch } from '#/services/user/userCenterService';
import { mayEditBranchFees } from '#/trade/branch/branchRights';
import { adjustmentsOf, type BranchFeeMonth, branchFeeTotal, withOpenMonths } from '#/trade/branch/fee/branchFee';
import { getBranchFeeList } from '#/trade/branch/fee/branchFeeService';

export interface Params {
  data: UserCenterBranch;
}

const costsOf = (month: BranchFeeMonth): [title: string, cost: number][] => [
  [$t({ defaultMessage: '房租费用' }), month.rent_cost ?? 0],
  [$t({ defaultMessage: '水电费用' }), month.water_and_electric_cost ?? 0],
  [$t({ defaultMessage: '工资费用' }), month.salary_cost ?? 0],
  [$t({ defaultMessage: '其他费用' }), month.other_cost ?? 0],
  [$t({ defaultMessage: '调整事项' }), adjustmentsOf(month)],
];

const MonthCard = ({ month, onPress }: { month: BranchFeeMonth; onPress: () => void }) => (
  <Touchable onPress={onPress}>
    <InfoCard
      title={
        <View style={styles.head}>
          <Text size="h1" color="dark" fontWeight="bold">
            {month.archive_date}
          </Text>
          <Money price={branchFeeTotal(month)} />
        </View>
      }
      facts={costsOf(month).map(([title, cost]) => [title, <Money key={title} size="sm" price={cost} />])}
    />
  </Touchable>
);

/** Shows the costs of a branch by month. */
function BranchFees({ navigation, route }: ScreenProps<Params>) {
  const { data: branch } = route.params;
  const found = useLoad(async () => withOpenMonths(await getBranchFeeList({ branch_id: branch.id })), [branch.id]);
  useReturn(navigation, found.reload);
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '新增' }),
      disabled: !mayEditBranchFees(),
      onPress: () => navigation.navigate('setting-center/branch-fee-management/new-branch-fee', { branchData: branch }),
    },
  ]);
  const open = (date: string) =>
    navigation.navigate('setting-center/branch-fee-management/branch-fee-detail', { date, branch });
  return (
    <Page>
      <Loaded from={found}>
        {(months) => (
          <ScrollView>
            <InfoCard
              title={$t({ defaultMessage: '基本信息' })}
              facts={[
                [$t({ defaultMessage: '门店名称' }), branch.name],
                [$t({ defaultMessage: '门店代码' }), branch.code],
                [
                  $t({ defaultMessage: '门店状态' }),
                  branch.enable
                    ? $t({ defaultMessage: '启用', description: 'state' })
                    : $t({ defaultMessage: '未启用' }),
                ],
              ]}
            />
            <Text size="h3" color="grey" style={styles.title}>
              {$t({ defaultMessage: '费用信息' })}
            </Text>
            {months.map((month) => (
              <MonthCard key={month.archive_date} month={month} onPress={() => open(month.archive_date)} />
            ))}
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  title: { paddingHorizontal: whitespace_lg, paddingBottom: whitespace },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/branch-fee-management/detail',
  component: BranchFees,
  options: { title: $t({ defaultMessage: '门店费用详情' }) },
});
