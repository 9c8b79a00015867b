import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { pickAgreements, pickGoodsSupplier } from '#/components/picker/pickers';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { askForSupplier, termRows } from '#/trade/goods/goodsRows';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import type { GoodsFormContext } from '#/trade/goods/record/goodsRules';
import { MANAGEMENT_STYLES } from '#/trade/goods/record/identityRows';

type Row = FormRow<GoodsDraft>;

/** An agreement belongs to one supplier. A change of the supplier clears it, and the terms are those of new goods. */
const supplierOf = (item: GoodsDraft, { rules }: GoodsFormContext) => ({
  text: item.supplier?.supplierName,
  open: () =>
    picked(pickGoodsSupplier({ supplier: item.supplier, from: rules.from }), (draft: GoodsDraft, supplier) => ({
      supplier,
      ...(draft.supplier &&
        (rules.dealings ??
          (draft.supplierAgreements?.length && {
            supplierAgreements: [],
            managementStyleType: MANAGEMENT_STYLES[0],
          }))),
    })),
});

/** Returns the forms of business of several agreements, without repetitions. */
const stylesOf = (agreements: readonly { managementStyleType?: string }[]): string =>
  [...new Set(agreements.map(({ managementStyleType }) => managementStyleType))].filter(Boolean).join(',');

/** Offers the agreements of the user's branch for an application, and those of all branches for the archive. */
function pickSuppliersAgreements(
  { supplier, supplierAgreements = [] }: GoodsDraft,
  { rules, session }: GoodsFormContext,
) {
  if (!supplier) return Promise.resolve(askForSupplier());
  const { branchNum, branchs } = session.user;
  const own = { branchNum, supplierNum: supplier.supplierNum, value: supplierAgreements };
  if (rules.from) return pickAgreements(own);
  return pickAgreements({ ...own, branchNums: branchs.map((branch) => branch.branchNum), postMethods: true });
}

/** Returns the rows for the terms between the shops and the supplier of new goods. */
function dealingRows(item: GoodsDraft, context: GoodsFormContext): Row[] {
  const agreements = item.supplierAgreements ?? [];
  return termRows<GoodsDraft>({
    supplier: supplierOf(item, context),
    contract: {
      text: agreements.map(({ supplierAgreementNo }) => supplierAgreementNo).join(','),
      open: () =>
        picked(pickSuppliersAgreements(item, context), (_, supplierAgreements) =>
          supplierAgreements.length ? { supplierAgreements, managementStyleType: stylesOf(supplierAgreements) } : {},
        ),
    },
    style: {
      inContract: agreements.length > 0 && { field: 'managementStyleType' },
      chosen: { field: 'managementStyleType', options: wordOptions(MANAGEMENT_STYLES) },
    },
    isMain: { field: 'storeItemSupplierDefault' },
    discount: { field: 'grossRate' },
    specialDiscount: { field: 'specialGrossRate' },
    least: { field: 'storeItemSupplierMin' },
    price: { field: 'storeItemSupplierCost' },
  });
}

interface Wanted {
  /** The record contains the terms with the supplier. */
  dealings: boolean;
  /** The record contains a supplier. */
  supplier: boolean;
}

export const goodsSupplierRows = (
  item: GoodsDraft,
  context: GoodsFormContext,
  wanted: Wanted,
): FormGroup<GoodsDraft> => ({
  title: $t({ defaultMessage: '供应商' }),
  rows: wanted.dealings
    ? dealingRows(item, context)
    : [wanted.supplier && { type: 'choice', title: $t({ defaultMessage: '供应商' }), ...supplierOf(item, context) }],
});
