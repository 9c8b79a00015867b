import dayjs from 'dayjs';
import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import type { ListViewRef } from '#/components/list/ListView';
import { Money } from '#/components/money/Money';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { UserCenterBranch } from '#/services/user/userCenterService';
import { mayEditBranchFees } from '#/trade/branch/branchRights';
import { type BranchFeeEntry, costTypes, openMonths } from '#/trade/branch/fee/branchFee';
import { deleteBranchFeeDetail, getBranchFeeDetail } from '#/trade/branch/fee/branchFeeService';

export interface Params {
  /** The month as "YYYYMM". */
  date: string;
  branch: UserCenterBranch;
}

const EntryCard = ({ cost_type, cost_adjust_detail, cost, created_by, created_at }: BranchFeeEntry) => (
  <InfoCard
    isRow
    facts={[
      [$t({ defaultMessage: '费用类型' }), costTypes().find(({ value }) => value === cost_type)?.label],
      cost_type === 'ADJUST' && [$t({ defaultMessage: '费用用途' }), cost_adjust_detail],
      [$t({ defaultMessage: '费用金额' }), <Money key="cost" size="sm" price={cost} />],
      [$t({ defaultMessage: '创建人' }), created_by],
      [$t({ defaultMessage: '创建时间' }), created_at],
    ]}
  />
);

/** Shows the single costs of a branch in one month. They can be deleted until the month is closed. */
function MonthOfFees({ navigation, route }: ScreenProps<Params>) {
  const { date, branch } = route.params;
  const month = { archive_date: date, branch_id: branch.id };
  const list = useRef<ListViewRef<BranchFeeEntry>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  const removal: Step<BranchFeeEntry> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: () => mayEditBranchFees() && openMonths().includes(date),
    checks: [() => confirm($t({ defaultMessage: '是否确认删除？' }), { ok: $t({ defaultMessage: '确认' }) })],
    act: ({ id }) => deleteBranchFeeDetail({ ...month, id }),
    after() {
      renew();
      Toast.success($t({ defaultMessage: '删除成功' }), 2);
    },
  };
  const day = dayjs(`${date}01`);
  return (
    <DocumentList<BranchFeeEntry>
      ref={list}
      navigation={navigation}
      limit={Number.POSITIVE_INFINITY}
      fetch={() => getBranchFeeDetail(month)}
      bar={
        <>
          <InfoCard
            title={$t({ defaultMessage: '基本信息' })}
            facts={[
              [$t({ defaultMessage: '门店名称' }), branch.name],
              [$t({ defaultMessage: '时间' }), day.isValid() ? day.format('YYYY-MM') : ''],
            ]}
          />
          <Text size="h3" color="grey" style={styles.title}>
            {$t({ defaultMessage: '费用信息' })}
          </Text>
        </>
      }
      keyExtractor={({ id }) => String(id)}
      renderItem={(entry) => <EntryCard {...entry} />}
      swipe={(entry) =>
        removal.isOffered(entry) ? [{ text: removal.text, onPress: () => void take(removal, entry) }] : []
      }
    />
  );
}

const styles = StyleSheet.create({ title: { paddingHorizontal: whitespace_lg } });

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/branch-fee-management/branch-fee-detail',
  component: MonthOfFees,
  options: { title: $t({ defaultMessage: '门店费用明细' }) },
});
