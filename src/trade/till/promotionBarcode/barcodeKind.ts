import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { timesAround } from '#/services/dates/daysAround';
import { findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';
import {
  type BarcodeForm,
  barcodeEntries,
  barcodeProblem,
  entriesProblem,
  MOST_BARCODES,
} from '#/trade/till/promotionBarcode/barcodeRules';
import {
  type BarcodeEntry,
  limitTimePolicyBarcodePage,
  limitTimePolicyBarcodeSave,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';
import { retailGoods } from '#/trade/till/retailGoods';

export const barcodesIn = (numbers: string | undefined): string[] => (numbers ?? '').split(',').filter(Boolean);

/** Returns the branch for goods, prices and barcodes. */
export const ownBranch = () => {
  const { branchNum, centerBranchNum } = getSession().user;
  return { branchNum, centerBranchNum };
};

async function entriesOf(form: BarcodeForm): Promise<BarcodeEntry[]> {
  if (form.mode === 'ITEM') return barcodeEntries(form);
  // The search needs the codes of all categories below the chosen one.
  const codes = findCategoriesAndSubcategories(await getAllCategories(), form.category!.categoryCode).join(',');
  // Reads one product more than the limit, to notice when there are too many.
  const asked = { ...ownBranch(), findItemGrade: true };
  const goods = await retailGoods.getItems(codes, 1, MOST_BARCODES + 1, asked);
  return barcodeEntries(form, goods);
}

type Sent = BarcodeForm & { entries?: BarcodeEntry[] };

/**
 * How barcodes are created. While the form is unchanged, another press prints the existing ones. After a lost reply,
 * the barcode of a single product is found by its goods and times.
 */
export const barcodeKind: SavedKind<Sent, Awaited<ReturnType<typeof limitTimePolicyBarcodeSave>>> = {
  number: member('barcodes'),
  checks: [
    barcodeProblem,
    async (form) => {
      const entries = await entriesOf(form);
      return entriesProblem(entries) ?? { doc: { ...form, entries }, next: 'goOn' };
    },
  ],
  send: ({ entries = [] }) => limitTimePolicyBarcodeSave({ branch_num: ownBranch().branchNum, detail_saves: entries }),
  numberIn: (created) => created.map((each) => (typeof each === 'string' ? each : each.barcode)).join(),
  async find({ entries = [] }, at) {
    const [only] = entries;
    if (!only || entries.length > 1) throw new Error('several barcodes are made at once');
    const { dateFrom, dateTo } = timesAround(at);
    const known = await limitTimePolicyBarcodePage({
      keywords: '',
      page_number: 1,
      page_size: 100,
      branch_num: ownBranch().branchNum,
      start_time: dateFrom,
      end_time: dateTo,
      barcode_state: 'IN_EFFECT',
    });
    return alike(known, 'barcode', { ...only, item_num: only.pos_variant_num.item_num });
  },
};
