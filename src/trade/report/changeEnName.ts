import { getSession } from '#/services/session/session';
import { storedFilter } from '#/services/session/storedFilter';

/** Returns the field to show instead of a name, if the user prefers English goods names or outer branch names. */
export function changeEnName(field: string): string {
  if (field === 'itemName' && storedFilter('allAnalysis').showItemName === 'itemEnName') return 'itemEnName';
  if (field === 'branchName' && getSession().preferences.showOutBranchName) return 'outBranchName';
  return field;
}
