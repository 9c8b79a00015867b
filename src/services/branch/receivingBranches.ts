import { getAllBranches, getBranches } from '#/services/branch/branches';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import type { BranchRecord } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { mentions } from '#/services/text/mentions';

const CLOSED = 1;
export const FRANCHISE = '加盟';

/** The fields that decide where a branch may send goods. */
type Sender = Pick<BranchFields, 'branchNum' | 'branchRdc' | 'branchType' | 'centerBranchNum'>;

/** The user's own branches that are open, or those of them that bear the name. */
export const openBranches = (keywords = ''): BranchFields[] =>
  getSession().user.branchs.filter(
    ({ branchStatus, branchName }) => branchStatus !== CLOSED && mentions(keywords, branchName),
  );

/** Whether the user works for several branches and sees all of them. */
export function seesSeveralBranches(): boolean {
  const { branchRdc, branchRegionNum } = getSession().user;
  return !!(branchRdc || branchRegionNum);
}

/** The branches that the user works for. */
export function ownBranchNums(): string {
  const { branchNum, branchs } = getSession().user;
  return seesSeveralBranches() ? branchs.map((branch) => branch.branchNum).join(',') : String(branchNum);
}

/** All open branches of the account set that bear the name. */
export const findOpenBranches = async (keywords: string): Promise<BranchRecord[]> =>
  (await getAllBranches()).filter(
    ({ branchStatus, branchName }) => branchStatus !== CLOSED && mentions(keywords, branchName),
  );

async function candidates({ branchNum, branchRdc, centerBranchNum }: Sender, keywords: string) {
  if (branchRdc) {
    return getBranches(branchNum, {
      queryWord: keywords,
      branchNums: `${branchNum},${centerBranchNum}`,
      filterClosed: true,
    });
  }
  const ownCentre = getSession().user.centerBranchNum;
  return (await findOpenBranches(keywords)).filter(({ branchRdc, branchNum }) => !branchRdc || branchNum === ownCentre);
}

/** Returns the branches that the sender may send goods to. */
export async function receivingBranches(sender: Sender, keywords: string): Promise<(BranchRecord | BranchFields)[]> {
  const others = ({ branchNum }: { branchNum: number }) => branchNum !== sender.branchNum;
  if (sender.branchNum === HEAD_OFFICE) return openBranches(keywords).filter(others);
  const keepsToOwn = getSession().setting.branchInnerNotAllot && sender.branchType === FRANCHISE;
  const found = (await candidates(sender, keywords)).filter(others);
  return keepsToOwn ? found.filter(({ branchType }) => branchType !== FRANCHISE) : found;
}
