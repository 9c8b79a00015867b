import { loadRemembered } from '#/components/hooks/memory';
import { createSearchPicker } from '#/components/picker/searchPickers';
import { getAllBranches } from '#/services/branch/branches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { BranchRecord } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';

export interface Params {
  /** Returns the offered branches, in place of all those of the account set. */
  fetch?: (keywords: string) => Promise<BranchRecord[]>;
}

const findBranches = async (keywords: string) =>
  (await loadRemembered('branches', () => getAllBranches())).filter(({ branchName }) => mentions(keywords, branchName));

const SelectBranch = createSearchPicker<BranchRecord, Params>({
  fetch: ({ keywords }, { fetch = findBranches }) => fetch(keywords),
  keyOf: ({ branchNum }) => branchNum,
  renderItem: ({ branchCode, branchName }) => joined('|', branchCode, branchName),
  placeholder: () => $t({ defaultMessage: '输入门店名称查询' }),
  limit: 10_000_000,
  initialNumToRender: 15,
});

export const StackScreen = defineScreen({
  name: 'common/select-branch',
  component: SelectBranch,
  options: { title: $t({ defaultMessage: '选择分店' }) },
});
