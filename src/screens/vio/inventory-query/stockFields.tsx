import type { FilterField } from '#/components/filter/filterField';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { Toast } from '#/components/overlay/Toast';
import { brandOptions, supplierOption } from '#/components/picker/optionPickers';
import { pickStorehouses } from '#/components/picker/pickers';
import { branchesField, categoriesField, departmentsField, goodsLabelsField } from '#/documents/list/filterFields';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { STOCK_UNITS, type StockFilter } from '#/trade/stock/stockQuery';

type Field = FilterField<StockFilter>;
type Flag = 'notShowZero' | 'onlyManagementItem' | 'showDirectItem';

const flag = (key: Flag, label: string): Field => ({
  key,
  label,
  render: (values, change) => <SwitchBtn aria-label={label} value={values[key]} onValueChange={change} />,
});

/**
 * Lets the user choose storehouses of a single chosen branch, or of the user's only one. With several branches it asks
 * for one first.
 */
async function storehousesOf({ branches, storehouses }: StockFilter) {
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  const [branchNum, ...others] = branches.length ? branches.map(({ value }) => value) : own;
  if (branchNum !== undefined && !others.length) return pickStorehouses({ branchNum, value: storehouses });
  Toast.info($t({ defaultMessage: '请先选择一个门店，再选择它的仓库' }));
  return [];
}

/** Returns the filters of the stock query. */
export const stockFields = (): Field[] => [
  flag('notShowZero', $t({ defaultMessage: '不显示0库存商品' })),
  { ...branchesField(), after: () => ({ storehouses: [], inventoryType: 0 }) },
  {
    key: 'storehouses',
    type: 'multi-select',
    label: $t({ defaultMessage: '仓库' }),
    group: storehousesOf,
    after: ({ storehouses }) => ({ inventoryType: storehouses.length === 1 ? 1 : 0 }),
  },
  categoriesField(),
  departmentsField(),
  {
    key: 'itemMethod',
    type: 'radio',
    label: $t({ defaultMessage: '经营方式' }),
    group: [{ value: '', label: $t({ defaultMessage: '全部' }) }, ...wordOptions(['购销', '代销'])],
  },
  {
    key: 'status',
    type: 'checkbox',
    label: $t({ defaultMessage: '不显示其他状态' }),
    group: [
      { value: 1, label: $t({ defaultMessage: '停售' }) },
      { value: 2, label: $t({ defaultMessage: '停购' }) },
      { value: 3, label: $t({ defaultMessage: '淘汰' }) },
      { value: 4, label: $t({ defaultMessage: '休眠' }) },
    ],
  },
  { key: 'itemUnit', type: 'radio', label: $t({ defaultMessage: '查询单位' }), group: wordOptions(STOCK_UNITS) },
  {
    key: 'filterNegativeItems',
    type: 'radio',
    label: $t({ defaultMessage: '库存' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '正库存' }) },
      { value: 2, label: $t({ defaultMessage: '负库存' }) },
    ],
  },
  goodsLabelsField(),
  flag('onlyManagementItem', $t({ defaultMessage: '仅显示经营范围内商品' })),
  {
    key: 'suppliers',
    type: 'multi-select',
    label: $t({ defaultMessage: '供应商' }),
    group: async () => {
      const supplier = await supplierOption();
      return supplier && [supplier];
    },
  },
  {
    key: 'supplierType',
    type: 'radio',
    label: $t({ defaultMessage: '供应商级别' }),
    group: [
      { value: '', label: $t({ defaultMessage: '无' }) },
      ...wordOptions(['优先级最高供应商', '最近进货供应商', '查询主供应商']),
    ],
  },
  {
    key: 'brand',
    type: 'multi-select',
    label: $t({ defaultMessage: '品牌' }),
    group: ({ brand }) => brandOptions(brand),
  },
  ...(hasFeature('directSale') ? [flag('showDirectItem', $t({ defaultMessage: '仅看直销商品' }))] : []),
];
