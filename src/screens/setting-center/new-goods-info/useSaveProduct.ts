import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { useLostReply } from '#/documents/useLostReply';
import { useMade } from '#/documents/useMade';
import { errorCode, messageOf, RequestError } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ProductRecord, SavedProduct } from '#/trade/goods/company/companyGoods';
import { savedForm } from '#/trade/goods/company/editorValues';
import { numberedSpecs } from '#/trade/goods/company/mainSpec';
import {
  createProduct,
  GOODS_REPEATED,
  getProductList,
  SPECS_REPEATED,
  SPECS_TAKEN,
  saveNewProductTemplate,
  updateProduct,
} from '#/trade/goods/company/newGoodsInfoService';
import { readRecord } from '#/trade/goods/company/openProduct';
import { productProblem, productWarning } from '#/trade/goods/company/productChecks';
import { storedPictures } from '#/trade/goods/company/storedPictures';
import type { ProductEditor } from '#/trade/goods/company/useProductEditor';
import { confirmDespite } from '#/trade/goods/takenBarcode';

/** What a refused save collides with, and the report that lists it. */
const REPORTS: Record<number, () => [text: string, report: 'repeat-code-name' | 'repeat-spec-code-name']> = {
  [GOODS_REPEATED]: () => [$t({ defaultMessage: '商品名称/代码与如下商品重复，请修改后保存！' }), 'repeat-code-name'],
  [SPECS_TAKEN]: () => [$t({ defaultMessage: '规格名称/代码与如下商品重复，请修改后保存！' }), 'repeat-code-name'],
  [SPECS_REPEATED]: () => [
    $t({ defaultMessage: '规格名称/代码与如下规格重复，请修改后保存！' }),
    'repeat-spec-code-name',
  ],
};

async function showRefusal(error: unknown): Promise<void> {
  const report = REPORTS[errorCode(error)];
  if (!report) return Modal.error(messageOf(error));
  const [text, screen] = report();
  if (!(await confirm(text, { ok: $t({ defaultMessage: '查看详情' }) }))) return;
  const found = error instanceof RequestError ? error.response?.data.result : undefined;
  navigate(`setting-center/new-goods-info/${screen}`, { items: (found as never[] | undefined) ?? [] });
}

const ask = (warning: string | undefined): Promise<boolean> => {
  const title = $t({ defaultMessage: '保存商品' });
  return warning ? confirmDespite(warning, title) : confirm($t({ defaultMessage: '请确认是否保存商品?' }), { title });
};

/** The company has one product of a name. */
async function goodsNamed(name: string): Promise<number[]> {
  const { user } = getSession();
  const found = await getProductList({
    page: 1,
    size: 200,
    keyword: name,
    branch_id: user.branchUserCenterId,
    category_range_codes: [],
    item_departments: [],
    center_branch_flag: user.branchNum === HEAD_OFFICE,
  });
  return found.filter(({ item_name }) => item_name === name).map(({ item_num }) => item_num);
}

interface Options {
  /** The form says how the shops are supplied. Otherwise nothing is said about it. */
  hasSupplier: boolean;
  onCreated: () => void;
  /** Receives the record as it is now; nothing when it could not be read. */
  onUpdated: (record: ProductRecord | undefined) => void;
  onTemplate: () => void;
}

/** Saves a record, or makes it the template for the user's new goods. */
export function useSaveProduct({ latest, change, context }: ProductEditor, options: Options) {
  const { hasSupplier, onCreated, onUpdated, onTemplate } = options;
  const { watch, isUnsure } = useLostReply();
  const made = useMade(goodsNamed);

  /** The record as it is sent, with its pictures stored. New goods may have been made by an earlier try. */
  const complete = async (madeAs?: number): Promise<SavedProduct> => {
    const held = madeAs ? { ...latest.current, item_num: madeAs } : latest.current;
    const images = await storedPictures(held.images);
    // A save without a reply may have made the new specs. Their numbers keep the next one from making them again.
    const known = held.item_num && (madeAs || isUnsure()) ? (await readRecord(held.item_num)).item_specs : undefined;
    const item_spec_list = known ? numberedSpecs(held.item_spec_list, known) : held.item_spec_list;
    if (known || images !== held.images) change((values) => ({ ...values, images, item_spec_list }));
    return savedForm(
      { ...held, images, item_spec_list, supplier: hasSupplier ? held.supplier : undefined },
      { properties: context.settings.property_list, userId: getSession().unionUser.id },
    );
  };
  const toast = $t({ defaultMessage: '提交中' });

  const { run: create } = useRequest(
    async () => {
      const madeAs = await made.look();
      const form = await complete(madeAs);
      if (madeAs) return watch(updateProduct(form));
      await made.begin(form.item_name ?? '');
      return watch(createProduct(form));
    },
    { toast, onSuccess: onCreated, onError: showRefusal },
  );
  const { run: update } = useRequest(
    async () => {
      const form = await complete();
      await watch(updateProduct(form));
      // New specs and pictures have numbers now. Without them the next save would make them again.
      return { record: await readRecord(form.item_num!).catch(() => undefined) };
    },
    { toast, onSuccess: ({ record }) => onUpdated(record), onError: showRefusal },
  );
  const { run: keep } = useRequest(async () => saveNewProductTemplate(await complete()), {
    toast,
    onSuccess: onTemplate,
    onError: showRefusal,
  });

  return {
    async save() {
      const values = latest.current;
      const problem = productProblem(values, context, hasSupplier);
      if (problem) return Modal.error(problem);
      if (!(await ask(productWarning(values)))) return;
      if (values.item_num) void update();
      else void create();
    },
    async saveTemplate() {
      if (await confirm($t({ defaultMessage: '保存模板?' }))) void keep();
    },
  };
}
