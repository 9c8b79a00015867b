import { readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { layOver } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import { saveUserCenterBranch, type UserCenterBranchRecord } from '#/services/user/userCenterService';
import { regionOf } from '#/trade/branch/branchPlace';
import { mayEditBranchPhone, maySeeBranchPhone } from '#/trade/branch/branchRights';
import { readCompanyBranch } from '#/trade/branch/openedBranch';

export interface EditedBranch {
  record: UserCenterBranchRecord;
  opened: UserCenterBranchRecord;
  scenes?: string[];
  /** The credit limit, which is saved separately as soon as it is changed. */
  creditLimit?: number;
}

/** Whether the branch needs a position on the map, as customers of online and catering orders must find it. */
export const needsPlace = (scenes: readonly string[] = []): boolean =>
  scenes.includes('ONLINE') || scenes.includes('CATERING');

/** The fields that describe one place together. */
const PLACE = ['province', 'city', 'district', 'address', 'longitude', 'latitude'] as const;

/** How a branch is saved. The whole record is sent, so saving again changes nothing. The last credit limit counts. */
export const branchKind: SavedKind<EditedBranch, void> = {
  number: { get: ({ record }) => String(record.id), set: (edited) => edited },
  checks: [
    ({ record }) =>
      !!record.phone || !maySeeBranchPhone() || !mayEditBranchPhone() || $t({ defaultMessage: '请输入联系电话' }),
    ({ record, scenes }) => !needsPlace(scenes) || !!record.province || $t({ defaultMessage: '请选择行政区划' }),
    ({ record, scenes }) => !needsPlace(scenes) || !!record.address || $t({ defaultMessage: '请选择详细地址' }),
    readAgain(({ opened }) => readCompanyBranch(opened), {
      lay: (moments) => layOver(moments, {}, [PLACE]),
      facts: (branch) => [
        [$t({ defaultMessage: '联系电话' }), branch.phone],
        [$t({ defaultMessage: '行政区划' }), regionOf(branch).join(' ')],
        [$t({ defaultMessage: '详细地址' }), branch.address ?? undefined],
      ],
    }),
  ],
  send: ({ record }) => saveUserCenterBranch(record),
};
