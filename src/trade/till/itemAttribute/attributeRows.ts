import type { FormRow } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { Modal } from '#/components/overlay/Modal';
import type { Fact } from '#/documents/DocumentRow';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import {
  OPTIONS_MODE_STORE_MATRIX_PRICE,
  OPTIONS_MODE_STORE_MATRIX_PRICE_HEADQUARTERS,
  PICKER_OPTIONS_MODE,
  YES_OR_NO,
} from '#/trade/till/itemAttribute/branchItemAttributeOptions';
import type { BranchItemAttribute } from '#/trade/till/itemAttribute/branchItemAttributeService';
import { hasGrades } from '#/trade/till/posVariant';

type Row = FormRow<BranchItemAttribute>;
type Setting = Extract<keyof BranchItemAttribute, `store_matrix_${string}`>;

/** Returns the settings that a branch may change for this product. */
export function editableSettings({ branch_num, pos_variant }: BranchItemAttribute): Record<string, boolean> {
  const { item_type: type, item_grade_num: grade } = pos_variant;
  const isGraded = hasGrades(type);
  const isGrade = isGraded && !!grade;
  const isWhole = isGraded && !grade;
  const isSold = type !== 'ELEMENT' && !isWhole;
  return {
    store_matrix_manage: branch_num !== HEAD_OFFICE && !isGrade,
    store_matrix_sale_flag: isSold,
    store_matrix_pos_change_price_flag: isSold,
    store_matrix_sale_no_store_item: !['ELEMENT', 'KIT', 'NON_STOCK', 'CUSTOMER_KIT'].includes(type) && !isGrade,
    store_matrix_price_adj: type !== 'ELEMENT' && !isGrade,
    store_matrix_pos_discount: true,
    store_matrix_package_actived: !isWhole,
  };
}

interface Choice {
  label: string;
  value: boolean | string | null;
}

const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === '';

/** Returns the text of a setting that the branch can't change. */
function lockedText(row: BranchItemAttribute, field: Setting): string {
  const value = row[field];
  if (isEmpty(value) || value === 'NONE') return '';
  if (field === 'store_matrix_manage') return yesOrNo(value || row.branch_num === HEAD_OFFICE);
  if (field === 'store_matrix_sale_no_store_item') return yesOrNo(value);
  if (field === 'store_matrix_price_adj')
    return OPTIONS_MODE_STORE_MATRIX_PRICE_HEADQUARTERS().find((option) => option.value === value)?.label ?? '';
  return '';
}

/** Returns the row of a setting. Null and false are options, too. */
function settingRow(row: BranchItemAttribute, title: string, field: Setting, options: readonly Choice[]): Row {
  if (!editableSettings(row)[field]) return shownRow(title, lockedText(row, field));
  const inherits = options.some(({ value }) => value === null);
  return {
    type: 'options',
    title,
    placeholder: inherits ? $t({ defaultMessage: '取档案' }) : $t({ defaultMessage: '请选择' }),
    value: row[field] === undefined ? undefined : String(row[field]),
    options: options.map(({ label, value }) => ({ label, value: String(value) })),
    follow: (_, chosen) => ({ [field]: options.find(({ value }) => String(value) === chosen)?.value }),
  };
}

/** Facts about the product of the settings. */
export const attributeFacts = ({ branch_name, pos_variant: goods }: BranchItemAttribute): Fact[] => [
  [$t({ defaultMessage: '门店名称' }), branch_name],
  [$t({ defaultMessage: '商品代码' }), goods.item_code],
  [$t({ defaultMessage: '商品条码' }), goods.item_barcode],
  [$t({ defaultMessage: '商品名称' }), goods.item_name],
  [$t({ defaultMessage: '规格' }), goods.item_spec],
  [$t({ defaultMessage: '基本单位' }), goods.item_unit],
  [$t({ defaultMessage: '商品分类' }), goods.item_category],
];

/** Returns the settings for selling a product at a branch. Settings that it can't change are read-only. */
export function attributeRows(row: BranchItemAttribute): Row[] {
  const { item_label_branches: labels } = row;
  const inherited = PICKER_OPTIONS_MODE();
  const setting = (title: string, field: Setting, options: readonly Choice[] = inherited) =>
    settingRow(row, title, field, options);
  const names = labels?.map(({ item_label_name }) => item_label_name).join() ?? '';
  const labelTitle = $t({ defaultMessage: '商品标签' });
  return [
    setting($t({ defaultMessage: '允许经营' }), 'store_matrix_manage', YES_OR_NO()),
    setting($t({ defaultMessage: '允许前台销售' }), 'store_matrix_sale_flag'),
    setting($t({ defaultMessage: '允许前台议价' }), 'store_matrix_pos_change_price_flag'),
    setting($t({ defaultMessage: '允许负库存销售' }), 'store_matrix_sale_no_store_item'),
    setting(
      $t({ defaultMessage: '允许调价' }),
      'store_matrix_price_adj',
      row.branch_num === HEAD_OFFICE
        ? OPTIONS_MODE_STORE_MATRIX_PRICE()
        : OPTIONS_MODE_STORE_MATRIX_PRICE_HEADQUARTERS(),
    ),
    setting($t({ defaultMessage: '门店允许折扣' }), 'store_matrix_pos_discount'),
    names
      ? {
          type: 'choice',
          title: labelTitle,
          text: $t({ defaultMessage: '点击查看' }),
          async open() {
            Modal.alert(labelTitle, names);
            return undefined;
          },
        }
      : shownRow(labelTitle, ''),
    setting($t({ defaultMessage: '启用包装盒' }), 'store_matrix_package_actived'),
    shownRow($t({ defaultMessage: '门店商品拓展属性1' }), row.store_matrix_extend1),
    shownRow($t({ defaultMessage: '门店商品拓展属性2' }), row.store_matrix_extend2),
    shownRow($t({ defaultMessage: '门店商品拓展属性3' }), row.store_matrix_extend3),
  ];
}
