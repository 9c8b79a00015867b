import { Select } from '#/components/picker/Select';
import { getItemFlags } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Whether a template applies to the branch. One without branches applies to all. */
const isFor = (branchs: readonly { branchNum: number }[] = [], branch: number): boolean =>
  !branchs.length || branchs.some(({ branchNum }) => branchNum === branch);

export const StackScreen = defineScreen({
  name: 'report/goods-report/flags',
  component: Select.create<number, { branch: number }>(async ({ branch }) =>
    (await getItemFlags())
      .filter(({ branchs }) => isFor(branchs, branch))
      .map(({ itemFlagNum, itemFlagName }) => ({ value: itemFlagNum, label: itemFlagName })),
  ),
  options: { title: $t({ defaultMessage: '选择查询模版' }) },
});
