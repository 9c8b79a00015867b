import { pickEmployee } from '#/components/picker/pickers';
import { commissionReport } from '#/screens/report/salesperson-commission-report/commission';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ReportFilter, ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

/** The report knows salespeople by their names. */
const soldByFilter = (): ReportFilter => ({
  key: 'soldBys',
  label: $t({ defaultMessage: '销售员' }),
  type: 'select',
  labelValue: true,
  group: async ({ soldBys }) => {
    const chosen = soldBys as Option<number> | undefined;
    const picked = await pickEmployee({
      value: chosen && { employeeNum: chosen.value, employeeName: chosen.label },
      branchNums: getSession()
        .user.branchs.map(({ branchNum }) => branchNum)
        .join(),
    });
    return picked && { value: picked.employeeNum, label: picked.employeeName };
  },
});

const Commissions = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={{ ...commissionReport(), filters: [soldByFilter()] }} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/salesperson-commission-report/detail',
  component: Commissions,
  options: () => ({ title: $t({ defaultMessage: '销售员提成' }) }),
});
