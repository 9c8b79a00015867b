import type { BranchFields } from '#/services/session/user';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';

/** A branch in a picker. */
export interface BranchOffer
  extends Pick<BranchFields, 'branchNum' | 'branchName'>,
    Partial<
      Pick<
        BranchFields,
        'branchCode' | 'branchType' | 'branchStatus' | 'branchRegionNum' | 'branchRegionName' | 'states'
      >
    > {}

export interface BranchFilter {
  /** "直营", "加盟" or "" for both. */
  type: string;
  regions: Option<number>[];
  /** 0 for all. */
  label: number;
  /** "" for all. */
  state: string;
  hideClosed: boolean;
}

export const noBranchFilter: BranchFilter = { type: '', regions: [], label: 0, state: '', hideClosed: true };

const CLOSED = 1;

/** `labelled` holds the numbers of the branches that carry the chosen label. */
export const passesFilter = (
  branch: BranchOffer,
  { type, regions, state, hideClosed }: BranchFilter,
  keywords: string,
  labelled?: ReadonlySet<number>,
): boolean =>
  (!state || !!branch.states?.includes(state)) &&
  (!type || type === branch.branchType) &&
  (!labelled || labelled.has(branch.branchNum)) &&
  mentions(keywords, branch.branchName, branch.branchRegionName) &&
  (!regions.length || regions.some(({ value }) => value === branch.branchRegionNum)) &&
  !(hideClosed && branch.branchStatus === CLOSED);
