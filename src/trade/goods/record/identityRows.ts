import { type FormGroup, handedBack, picked } from '#/components/form/formRows';
import {
  pickGoodsCategory,
  pickGoodsDepartment,
  pickGoodsUnit,
  pickManagementTemplates,
  pickOptions,
  pickRequestTemplates,
} from '#/components/picker/pickers';
import { changesIn } from '#/services/documents/changes';
import type { PosItemParam } from '#/services/goods/goodsInfo';
import { getLabels } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { attributeRow, countOrNothing, joinedNames } from '#/trade/goods/goodsRows';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { editBarcodes, editGrades, editKit, editUnits, showBarcodes } from '#/trade/goods/record/goodsParts';
import type { GoodsFormContext } from '#/trade/goods/record/goodsRules';
import { costModes, goodsTypeOptions } from '#/trade/goods/record/goodsTypes';
import { KIT_TYPES } from '#/trade/goods/record/kitMembers';

type Group = FormGroup<GoodsDraft>;

export const MANAGEMENT_STYLES = ['购销', '联营', '代销'];

interface Lookups {
  /** Called with a typed or scanned barcode. */
  onBarcode: (code: string) => void;
  /** Called with the code of a newly chosen category. */
  onCategory: (code: string) => void;
  barcodeError?: string;
}

/** Returns the rows for the name, codes and category. */
export function goodsIdentityRows(item: GoodsDraft, context: GoodsFormContext, lookups: Lookups): Group {
  const { branchProduct } = context.session.user;
  const { rules } = context;
  return {
    title: $t({ defaultMessage: '基本信息' }),
    rows: [
      { type: 'text', title: $t({ defaultMessage: '商品名称' }), field: 'itemName', required: true, maxLength: 50 },
      {
        type: 'text',
        title: $t({ defaultMessage: '条码' }),
        field: 'itemBarcode',
        maxLength: 50,
        scan: true,
        onDone: lookups.onBarcode,
        error: lookups.barcodeError,
      },
      { type: 'text', title: $t({ defaultMessage: '商品代码' }), field: 'itemCode', maxLength: 50 },
      { type: 'text', title: $t({ defaultMessage: '速记码' }), field: 'itemPinyin', maxLength: 50 },
      { type: 'text', title: $t({ defaultMessage: '规格' }), field: 'itemSpec', maxLength: 100 },
      { type: 'text', title: $t({ defaultMessage: '产地' }), field: 'itemPlace', maxLength: 50 },
      {
        type: 'choice',
        title: $t({ defaultMessage: '类别' }),
        text: item.itemCategory,
        open: () =>
          picked(pickGoodsCategory({ value: item.itemCategoryCode, from: rules.from }), (_, { value, label }) => {
            lookups.onCategory(value);
            return { itemCategoryCode: value, itemCategory: label };
          }),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '部门' }),
        text: item.itemDepartment,
        open: () =>
          picked(pickGoodsDepartment({ value: item.itemDepartment, from: rules.from }), (_, itemDepartment) => ({
            itemDepartment,
          })),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '商品类型' }),
        options: goodsTypeOptions(branchProduct),
        value: item.itemType,
        follow: (draft, type) => rules.type(draft, Number(type)),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '成本核算方式' }),
        field: 'itemCostMode',
        options: costModes(context.savedCostMode, branchProduct),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '经营方式' }),
        field: 'itemMethod',
        options: wordOptions(MANAGEMENT_STYLES),
      },
    ],
  };
}

/** Returns the rows for units, additional barcodes and members. */
export function goodsPartRows(item: GoodsDraft, { rules }: GoodsFormContext): Group {
  const members = (title?: string) => (editable: boolean) =>
    picked(editKit(item, { title, editable }), (_, posItemKits) => ({ posItemKits }));
  const isKit = KIT_TYPES.includes(item.itemType ?? 1);
  return {
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '基本单位' }),
        text: item.itemUnit,
        open: () => picked(pickGoodsUnit({ value: item.itemUnit, immutableRate: true, from: rules.from }), rules.unit),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '其他单位' }),
        open: () => handedBack(item, editUnits(item)),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '一品多码' }),
        text: countOrNothing(item.itemBars),
        readable: true,
        open: (editable) =>
          editable
            ? picked(editBarcodes(item), (_, { itemBars, itemEnableBarRate }) => ({ itemBars, itemEnableBarRate }))
            : showBarcodes(item),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '分级明细' }),
        text: countOrNothing(item.posItemGrades),
        visible: item.itemType === GRADED,
        required: true,
        readable: true,
        open: (editable) =>
          picked(editGrades(item, editable), (draft, edited) => {
            const changes = changesIn<GoodsDraft>(item, edited);
            const { itemRegularPrice: price } = changes;
            // A changed standard price also changes the profit rate.
            return { ...changes, ...(price !== undefined && rules.prices.regular(draft, price)) };
          }),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '组合明细' }),
        text: countOrNothing(item.posItemKits),
        visible: isKit,
        readable: true,
        open: members(),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '加工商品明细' }),
        text: countOrNothing(item.posItemKits),
        visible: !isKit && !!item.itemManufactureFlag,
        readable: true,
        open: members($t({ defaultMessage: '加工商品明细' })),
      },
    ],
  };
}

const GOODS_LABELS = 2;
const labelOptions = async () =>
  (await getLabels(GOODS_LABELS)).map(({ itemLabelNum = 0, paramName }) => ({ value: itemLabelNum, label: paramName }));

/** Returns the rows for the branches that may sell and request the goods, and for labels. */
export const goodsRangeRows = (item: GoodsDraft): Group => ({
  rows: [
    {
      type: 'link',
      title: $t({ defaultMessage: '经营范围' }),
      text: joinedNames(item.manageTemplates?.map(({ managementTemplateName }) => managementTemplateName)),
      readable: true,
      open: (isEditable) =>
        picked(
          pickManagementTemplates({
            value: item.manageTemplates ?? [],
            editable: isEditable && may('经营范围-编辑'),
          }),
          // Records don't name their ranges. An empty choice by somebody who has only looked must not remove them.
          (draft, manageTemplates) => (manageTemplates.length || draft.manageTemplates ? { manageTemplates } : {}),
        ),
    },
    {
      type: 'link',
      title: $t({ defaultMessage: '要货模板' }),
      text: joinedNames(item.requestTemplates?.map(({ branchItemName }) => branchItemName)),
      readable: true,
      open: (isEditable) =>
        picked(
          pickRequestTemplates({
            value: item.requestTemplates ?? [],
            editable: isEditable && may('门店要货模板-编辑'),
          }),
          (_, requestTemplates) => ({ requestTemplates }),
        ),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '商品标签' }),
      text: joinedNames(item.itemLabelList?.map(({ itemLabelName, paramName }) => itemLabelName || paramName)),
      open: () =>
        picked(
          pickOptions<number>({
            title: $t({ defaultMessage: '商品标签' }),
            value: (item.itemLabelList ?? []).map(({ itemLabelNum, itemLabelName, paramName }) => ({
              value: itemLabelNum,
              label: itemLabelName || paramName || '',
            })),
            fetch: labelOptions,
          }),
          (_, labels) => ({
            itemLabelList: labels.map(({ value, label }) => ({
              itemLabelNum: value,
              paramName: label,
              itemLabelName: label,
            })),
          }),
        ),
    },
  ],
});

/** Returns the rows for additional attributes of the account set. */
export const extensionRows = (item: GoodsDraft): Group => ({
  title: $t({ defaultMessage: '拓展属性' }),
  rows: may('商品档案拓展属性查询') ? item.itemExtends.map((param) => extensionRow(item, param)) : [],
});

const KINDS: Record<string, 'date' | 'options'> = { 日期: 'date', 参数: 'options' };

function extensionRow(item: GoodsDraft, param: PosItemParam): Group['rows'][number] {
  const { id, itemExtendName: title, itemExtendRequired: required, itemExtendType = '', itemExtendValues = [] } = param;
  return attributeRow<GoodsDraft>({
    title,
    required,
    kind: KINDS[itemExtendType] ?? 'text',
    options: wordOptions(itemExtendValues),
    maxLength: 100,
    value: item.posItemMatrix?.[id],
    follow: ({ posItemMatrix }, value) => ({ posItemMatrix: { ...posItemMatrix, [id]: value } }),
  });
}
