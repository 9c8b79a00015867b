import type { ItemOption } from '#/components/picker/ChoicePage';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { readStorehouses } from '#/services/branch/branches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Query {
  /** The offered storehouses; read from the back office unless given. */
  data?: ItemOption[];
  branchNum?: number;
}

async function findStorehouses({ data, branchNum }: Query): Promise<ItemOption[]> {
  if (data?.length) return data;
  const storehouses = await readStorehouses(branchNum ?? getSession().user.branchNum);
  return storehouses.map(({ storehouseNum, storehouseName }) => ({ value: storehouseNum, label: storehouseName }));
}

export const StackScreen = defineScreen({
  name: 'common/select-storehouses',
  component: MultiSelect.create<ItemOption, Query>(findStorehouses),
  options: { title: $t({ defaultMessage: '选择仓库' }) },
});
