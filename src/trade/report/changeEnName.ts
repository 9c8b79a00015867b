import { getSession } from '#/services/session/session';
import { storedFilter } from '#/services/session/storedFilter';

/** The field that a report shows in place of a name: the English goods name or the branch's outer name, by choice. */
export function changeEnName(field: string): string {
  if (field === 'itemName' && storedFilter('allAnalysis').showItemName === 'itemEnName') return 'itemEnName';
  if (field === 'branchName' && getSession().preferences.showOutBranchName) return 'outBranchName';
  return field;
}
