import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { editImages, pickAgreements, pickGoodsSupplier } from '#/components/picker/pickers';
import { $t } from '#/services/text/intl';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { type GoodsFormContext, namedOptions } from '#/trade/goods/record/goodsRules';
import { MANAGEMENT_STYLES } from '#/trade/goods/record/identityRows';

type Row = FormRow<GoodsDraft>;

/** An agreement is made with one supplier, so another supplier begins without any. */
const supplierRow = (item: GoodsDraft, { rules }: GoodsFormContext, required: boolean): Row => ({
  type: 'choice',
  title: $t({ defaultMessage: '供应商' }),
  required,
  text: item.supplier?.supplierName,
  open: () =>
    picked(pickGoodsSupplier({ supplier: item.supplier, from: rules.from }), (draft, supplier) => ({
      supplier,
      ...(draft.supplierAgreements?.length && { supplierAgreements: [], managementStyleType: '' }),
    })),
});

/** The styles of several agreements, each named once. */
const stylesOf = (agreements: readonly { managementStyleType?: string }[]): string =>
  [...new Set(agreements.map(({ managementStyleType }) => managementStyleType))].filter(Boolean).join(',');

function pickSuppliersAgreements({ supplier, supplierAgreements = [] }: GoodsDraft, { session }: GoodsFormContext) {
  if (!supplier) {
    Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请先选择供应商' }), [
      { text: $t({ defaultMessage: '确定' }) },
    ]);
    return Promise.resolve(undefined);
  }
  const { branchNum, branchs } = session.user;
  return pickAgreements({
    branchNum,
    branchNums: branchs.map((branch) => branch.branchNum),
    supplierNum: supplier.supplierNum,
    postMethods: true,
    value: supplierAgreements,
  });
}

/** How the shops deal with the supplier of new goods. */
function dealingRows(item: GoodsDraft, context: GoodsFormContext): Row[] {
  const agreements = item.supplierAgreements ?? [];
  const style = $t({ defaultMessage: '经营方式' });
  return [
    supplierRow(item, context, true),
    {
      type: 'choice',
      title: $t({ defaultMessage: '合同' }),
      text: agreements.map(({ supplierAgreementNo }) => supplierAgreementNo).join(','),
      open: () =>
        picked(pickSuppliersAgreements(item, context), (_, supplierAgreements) =>
          supplierAgreements.length ? { supplierAgreements, managementStyleType: stylesOf(supplierAgreements) } : {},
        ),
    },
    agreements.length
      ? { type: 'text', title: style, field: 'managementStyleType', locked: true }
      : {
          type: 'options',
          title: style,
          field: 'managementStyleType',
          required: true,
          options: namedOptions(MANAGEMENT_STYLES),
        },
    { type: 'switch', title: $t({ defaultMessage: '主供应商' }), field: 'storeItemSupplierDefault' },
    { type: 'number', title: $t({ defaultMessage: '正价折扣率%' }), field: 'grossRate' },
    { type: 'number', title: $t({ defaultMessage: '特价折扣率%' }), field: 'specialGrossRate' },
    { type: 'number', title: $t({ defaultMessage: '起订量' }), field: 'storeItemSupplierMin', precision: 2 },
    { type: 'number', title: $t({ defaultMessage: '约定价格' }), field: 'storeItemSupplierCost', precision: 2 },
  ];
}

interface Wanted {
  /** The record says how the shops deal with the supplier. */
  dealings: boolean;
  /** The record names a supplier. */
  supplier: boolean;
}

export const goodsSupplierRows = (
  item: GoodsDraft,
  context: GoodsFormContext,
  wanted: Wanted,
): FormGroup<GoodsDraft> => ({
  title: $t({ defaultMessage: '供应商' }),
  rows: wanted.dealings ? dealingRows(item, context) : wanted.supplier ? [supplierRow(item, context, false)] : [],
});

export const goodsPictureRows = ({ images }: GoodsDraft): FormGroup<GoodsDraft> => ({
  rows: [
    {
      type: 'link',
      title: $t({ defaultMessage: '上传照片' }),
      text: String(images.filter(({ deleted }) => !deleted).length),
      readable: true,
      open: (editable) => picked(editImages({ images, editable }), (_, edited) => ({ images: edited })),
    },
  ],
});
