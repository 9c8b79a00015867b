import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { Scanner } from '#/devices/scanner/Scanner';
import { isSupermarket } from '#/services/session/productLine';
import { pictureRows } from '#/trade/goods/goodsRows';
import { goodsCommissionRows, goodsFlagRows, salesChannelRows } from '#/trade/goods/record/flagRows';
import { type GoodsDraft, isNew } from '#/trade/goods/record/goodsDraft';
import type { GoodsFormContext } from '#/trade/goods/record/goodsRules';
import { withDefaultGrade } from '#/trade/goods/record/gradeLines';
import { extensionRows, goodsIdentityRows, goodsPartRows, goodsRangeRows } from '#/trade/goods/record/identityRows';
import { goodsMarkupRows, goodsPriceRows } from '#/trade/goods/record/priceRows';
import { goodsSupplierRows } from '#/trade/goods/record/supplierRows';
import { useStandardGoods } from '#/trade/goods/standardGoods';
import { useRegisterData } from '#/trade/goods/useRegisterData';

interface Props extends GoodsFormContext {
  draft: GoodsDraft;
  onChange: (update: (draft: GoodsDraft) => GoodsDraft) => void;
  readOnly?: boolean;
  /** Called with the code of a newly chosen category. */
  onCategory?: (code: string) => void;
  /** Called with a typed or scanned barcode. */
  onBarcode?: (code: string) => void;
  barcodeError?: string;
  /** Fills in data of the national register for a barcode. */
  looksUp?: boolean;
  /** Lets the scanner of a handheld fill in the barcode. */
  scans?: boolean;
  /** Further rows at the end. */
  more?: readonly FormGroup<GoodsDraft>[];
}

/** Returns whether the goods need terms with their supplier, as new goods of some supermarkets do. */
export const needsDealings = ({ user, setting }: GoodsFormContext['session'], draft: GoodsDraft): boolean =>
  isSupermarket(user) && setting.addItemMustAddStoreItemSupplier && isNew(draft);

/** The form of a product record, for the records of head office and for applications of shops. */
export function GoodsForm({
  draft,
  onChange,
  readOnly,
  onCategory,
  onBarcode,
  barcodeError,
  looksUp = true,
  scans = false,
  more = [],
  ...context
}: Props) {
  const { rules, session } = context;
  const isGradedByRate = isSupermarket(session.user);
  const change: Props['onChange'] = (update) =>
    onChange((held) => (isGradedByRate ? withDefaultGrade(update(held)) : update(held)));

  const fillIn = useRegisterData(draft, change, {
    read: ({ itemName, itemSpec, itemRegularPrice }) => ({ itemName, itemSpec, itemRegularPrice }),
    follow: { itemRegularPrice: rules.prices.regular },
  });
  const lookUp = useStandardGoods(({ itemBarcode, itemName, itemSpec, itemRegularPrice }, asked) => {
    if (draft.itemBarcode !== asked) return;
    if (isNew(draft)) fillIn({ itemName, itemSpec, itemRegularPrice });
    change((held) => ({ ...held, itemBarcode }));
  });
  const takeBarcode = (code: string) => {
    onBarcode?.(code);
    if (looksUp) lookUp(code);
  };
  const scan = (itemBarcode: string) => {
    change((held) => ({ ...held, itemBarcode }));
    void Scanner.success();
    takeBarcode(itemBarcode);
  };

  const dealings = needsDealings(session, draft);
  const groups = [
    goodsIdentityRows(draft, context, { onBarcode: takeBarcode, onCategory: onCategory ?? (() => {}), barcodeError }),
    goodsPartRows(draft, context),
    goodsRangeRows(draft),
    extensionRows(draft),
    goodsPriceRows(draft, context),
    goodsMarkupRows(draft, context, 'Transfer'),
    goodsMarkupRows(draft, context, 'Wholesale'),
    goodsFlagRows(draft, context),
    goodsSupplierRows(draft, context, { dealings, supplier: isNew(draft) && (!isGradedByRate || !!rules.from) }),
    pictureRows(draft),
    goodsCommissionRows(draft),
    salesChannelRows(draft, context),
    ...more,
  ];
  return (
    <>
      {scans && <Scanner onSuccess={scan} />}
      <FormFields draft={draft} onChange={change} groups={groups} readOnly={readOnly} />
    </>
  );
}
