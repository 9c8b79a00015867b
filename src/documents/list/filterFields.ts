import {
  branchOptions,
  categoryOptions,
  goodsLabelOptions,
  goodsOptions,
  ownBranchOption,
  searchOwnBranch,
  supplierOption,
} from '#/components/picker/optionPickers';
import { pickDepartments } from '#/components/picker/pickers';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** Fields that the filters of many lists of documents share. */

type Chosen = Option<number>;

/** For kinds with states of their own. `all` stands for every state. */
export const stateFieldOf = <Key extends string, State extends string | number>(
  key: Key,
  all: State,
  states: readonly Option<State>[],
) => ({
  key,
  type: 'radio' as const,
  label: $t({ defaultMessage: '单据状态' }),
  group: [{ value: all, label: $t({ defaultMessage: '全部' }) }, ...states],
});

/** Documents are pending (1), audited (2), or in one of the further states. */
export const stateField = <Key extends string>(key: Key, ...further: readonly Chosen[]) =>
  stateFieldOf(key, 0, [
    { value: 1, label: $t({ defaultMessage: '待审核' }) },
    { value: 2, label: $t({ defaultMessage: '已审核' }) },
    ...further,
  ]);

export const goodsField = () => ({
  key: 'goods' as const,
  type: 'multi-select' as const,
  label: $t({ defaultMessage: '商品' }),
  group: ({ goods }: { goods?: readonly Chosen[] }) => goodsOptions(goods),
});

export const branchesField = (
  label: string = $t({ defaultMessage: '门店' }),
  query?: Parameters<typeof branchOptions>[1],
) => ({
  key: 'branches' as const,
  type: 'multi-select' as const,
  label,
  group: ({ branches }: { branches?: readonly Chosen[] }) => branchOptions(branches, query),
});

export const departmentsField = () => ({
  key: 'deps' as const,
  type: 'multi-select' as const,
  label: $t({ defaultMessage: '部门' }),
  group: ({ deps }: { deps?: Option[] }) => pickDepartments({ value: deps }),
});

export const categoriesField = () => ({
  key: 'categories' as const,
  type: 'multi-select' as const,
  label: $t({ defaultMessage: '类别' }),
  group: ({ categories }: { categories?: Option[] }) => categoryOptions(categories),
});

export const goodsLabelsField = () => ({
  key: 'tags' as const,
  type: 'multi-select' as const,
  label: $t({ defaultMessage: '商品标签' }),
  group: ({ tags }: { tags?: readonly Chosen[] }) => goodsLabelOptions(tags),
});

/** One of the user's branches. */
export const ownBranchField = () => ({
  key: 'branch' as const,
  type: 'select' as const,
  label: $t({ defaultMessage: '门店' }),
  group: ({ branch }: { branch?: Chosen }) => ownBranchOption(branch),
});

interface Supplied {
  branch?: Chosen;
  supplier?: Chosen;
}

/** Suppliers of the chosen branch, or else of the user's. */
export const supplierField = (query: { queryPool?: boolean } = {}) => ({
  key: 'supplier' as const,
  type: 'select' as const,
  label: $t({ defaultMessage: '供应商' }),
  group: ({ branch }: Supplied) =>
    supplierOption({ ...query, branchNum: branch?.value ?? getSession().user.branchNum }),
});

/** For distribution centres: chooses one of their branches, as each may have other suppliers. */
export const suppliedBranchField = () =>
  getSession().user.branchRdc
    ? [
        {
          key: 'branch' as const,
          type: 'select' as const,
          label: $t({ defaultMessage: '门店' }),
          group: searchOwnBranch,
          after: (): Supplied => ({ supplier: undefined }),
        },
      ]
    : [];
