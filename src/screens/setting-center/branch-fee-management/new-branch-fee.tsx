import dayjs from 'dayjs';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormGroup } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { showDone } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { serverNow } from '#/services/http/serverClock';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { UserCenterBranch } from '#/services/user/userCenterService';
import { mayEditBranchFees } from '#/trade/branch/branchRights';
import { costTypes, type NewBranchFee, openMonths } from '#/trade/branch/fee/branchFee';
import { branchFeeKind, type EditedBranchFee } from '#/trade/branch/fee/branchFeeKind';

export interface Params {
  branchData: UserCenterBranch;
}

const rowsOf = ({ cost_type }: NewBranchFee, { system_id, name }: UserCenterBranch): FormGroup<NewBranchFee> => ({
  rows: [
    shownRow($t({ defaultMessage: '费用门店' }), `${system_id} | ${name}`),
    {
      type: 'date',
      mode: 'month',
      format: 'YYYYMM',
      title: $t({ defaultMessage: '月份' }),
      field: 'archive_date',
      required: true,
      minDate: dayjs(`${openMonths().at(-1)}01`),
      maxDate: dayjs(serverNow()),
    },
    {
      type: 'options',
      title: $t({ defaultMessage: '费用类型' }),
      field: 'cost_type',
      required: true,
      options: costTypes(),
      // The reason of an adjustment doesn't apply to other costs.
      follow: (_, chosen) => ({ cost_type: chosen as NewBranchFee['cost_type'], cost_adjust_detail: undefined }),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '费用用途' }),
      field: 'cost_adjust_detail',
      visible: cost_type === 'ADJUST',
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '费用金额' }),
      field: 'cost',
      required: true,
      precision: 2,
      emptyAs: 'nothing',
    },
  ],
});

/** Records a cost of a branch. */
function NewFee({ route }: ScreenProps<Params>) {
  const { branchData: branch } = route.params;
  const { document, record, change, finish } = useEditedRecord<EditedBranchFee>(() => ({
    record: { branch_id: branch.id },
  }));
  const save = useDocumentSubmit(branchFeeKind, document, () => {
    finish();
    showDone({
      route: 'setting-center/branch-fee-management/detail',
      params: { data: branch },
    });
  });
  return (
    <FormPage draft={record} onChange={change} groups={[rowsOf(record, branch)]}>
      <ConfirmFooter disabled={!mayEditBranchFees()} onPress={() => void save({ audit: false })}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/branch-fee-management/new-branch-fee',
  component: NewFee,
  options: { title: $t({ defaultMessage: '新增门店费用' }) },
});
