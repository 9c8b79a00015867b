import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import type { NewBranchFee } from '#/trade/branch/fee/branchFee';
import { createBranchFee, getBranchFeeDetail } from '#/trade/branch/fee/branchFeeService';

export interface EditedBranchFee {
  record: NewBranchFee;
  /** The id of the cost, which is only known after a search for a lost reply. */
  id?: string;
}

/** How a cost is saved. It has no request id, so after a lost reply it is found among the costs of its month. */
export const branchFeeKind: SavedKind<EditedBranchFee, void> = {
  number: member('id'),
  savesOnce: true,
  checks: [
    ({ record }) => !!record.archive_date || $t({ defaultMessage: '请选择月份' }),
    ({ record }) => !!record.cost_type || $t({ defaultMessage: '请选择费用类型' }),
    ({ record }) => record.cost !== undefined || $t({ defaultMessage: '请输入费用金额' }),
  ],
  send: ({ record }) => createBranchFee(record),
  find: async ({ record: { branch_id, archive_date = '', ...fee } }) =>
    alike(await getBranchFeeDetail({ branch_id, archive_date }), 'id', fee, 'created_by'),
};
