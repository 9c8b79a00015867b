import { useState } from 'react';
import { Keyboard } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { alike, holdsSent } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { createRecord } from '#/documents/documentStore';
import { type Joining, joinChanges } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { productFacts } from '#/screens/setting-center/new-goods-info/productFacts';
import { layOver } from '#/services/documents/changes';
import { pick } from '#/services/http/pick';
import { errorCode, RequestError } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues, ProductRecord, SavedProduct } from '#/trade/goods/company/companyGoods';
import { openedValues, productParts, savedForm, shownRecord } from '#/trade/goods/company/editorValues';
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
import { withPricesOfBoth } from '#/trade/goods/company/productPrices';
import { storedPictures } from '#/trade/goods/company/storedPictures';
import type { ProductEditor } from '#/trade/goods/company/useProductEditor';
import { confirmGoods } from '#/trade/goods/takenBarcode';

/** The reasons of a refused save by their codes, each with the report that lists the equal goods or specs. */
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
  if (!report) return tellFailure(error);
  const [text, screen] = report();
  if (!(await confirm(text, { ok: $t({ defaultMessage: '查看详情' }) }))) return;
  const found = error instanceof RequestError ? error.response?.data.result : undefined;
  navigate(`setting-center/new-goods-info/${screen}`, { items: (found as never[] | undefined) ?? [] });
}

/** Products of other users may have the same name, but differ in these fields. */
const TOLD_APART_BY = ['item_name', 'unit_name', 'spec', 'made_in', 'item_cost_price', 'item_wholesale_price'] as const;

async function goodsLike(values: ProductEditorValues) {
  const { item_name: name = '', item_code, bar_code } = values;
  const { user } = getSession();
  const found = await getProductList({
    page: 1,
    size: 200,
    // The record has no blanks around its name.
    keyword: name.trim(),
    branch_id: user.branchUserCenterId,
    category_range_codes: [],
    item_departments: [],
    center_branch_flag: user.branchNum === HEAD_OFFICE,
  });
  // The back office assigns missing codes.
  const codes = { item_code: item_code || undefined, bar_code: bar_code || undefined };
  const sent = { ...pick(values, TOLD_APART_BY), ...codes };
  return alike(found, 'item_num', async ({ item_num }) => holdsSent(await readRecord(item_num), sent));
}

interface EditedProduct {
  record: ProductEditorValues;
  /** The record in the form that is sent. */
  form?: SavedProduct;
}

interface Options {
  /** Whether the form has the supplier of the shops. Otherwise the field isn't sent. */
  hasSupplier: boolean;
  onCreated: () => void;
  /** Receives the current record, or undefined if it can't be read. */
  onUpdated: (record: ProductRecord | undefined) => void;
  onTemplate: () => void;
}

/** Saves a record, or stores it as the template for the user's new goods. */
export function useSaveProduct({ opened, latest, toSave, complete, context }: ProductEditor, options: Options) {
  const { hasSupplier, onCreated, onUpdated, onTemplate } = options;

  const joining: Joining<ProductEditorValues> = {
    lay: (moments) => withPricesOfBoth(layOver(moments, productParts), moments),
    facts: (values) => [
      [$t({ defaultMessage: '商品名称' }), values.item_name],
      ...productFacts(shownRecord(values), context.settings)
        .flatMap(({ facts }) => facts)
        // The main spec has the values of the goods.
        .filter(([name]) => name !== values.item_name),
    ],
  };

  /** Stores the pictures and returns the record in the form of a save. */
  const formOf = async (item_num = latest.current.item_num): Promise<SavedProduct> => {
    const held = { ...(await toSave()), item_num };
    const images = await storedPictures(held.images);
    const now = item_num ? openedValues(await readRecord(item_num)) : undefined;
    // A save without a reply may have made the new specs. Their numbers keep the next save from making them again.
    const isNumbered = !now || held.item_spec_list.every(({ spec_num }) => spec_num);
    const item_spec_list = numberedSpecs(held.item_spec_list, now?.item_spec_list ?? [], opened.item_spec_list);
    if (!isNumbered || images !== held.images) complete({ images, item_spec_list });
    const typed = { ...held, images, item_spec_list };
    const values = now && opened.item_num ? await joinChanges({ opened, held: typed, now }, joining) : typed;
    return savedForm(
      { ...values, supplier: hasSupplier ? values.supplier : undefined },
      { properties: context.settings.property_list, userId: getSession().unionUser.id },
    );
  };

  /** New goods without a reply are found by their name, and changed by the next save. */
  const kind: SavedKind<EditedProduct, ProductRecord | undefined> = {
    number: idInRecord('item_num'),
    checks: [
      ({ record }) => confirmGoods(productWarning(record)),
      async ({ record }) => ({ doc: { record, form: await formOf(record.item_num) }, next: 'goOn' }),
    ],
    async send({ record: { item_num }, form }) {
      if (item_num) await updateProduct(form!);
      else await createProduct(form!);
      return item_num ? readRecord(item_num).catch(() => undefined) : undefined;
    },
    find: ({ record }) => goodsLike(record),
  };
  const [edited] = useState(() => createRecord<EditedProduct>({ record: latest.current }));
  const submit = useDocumentSubmit(
    kind,
    edited,
    ({ reply }) => (latest.current.item_num ? onUpdated(reply) : onCreated()),
    (error) => {
      void showRefusal(error);
      return true;
    },
  );

  const toast = $t({ defaultMessage: '提交中' });
  const { run: keep } = useRequest(async () => saveNewProductTemplate(await formOf()), {
    toast,
    onSuccess: onTemplate,
    onError: showRefusal,
  });

  return {
    async save() {
      // On phones a press leaves the focus in the field, but a barcode is checked when the field loses it.
      Keyboard.dismiss();
      const values = latest.current;
      const problem = productProblem(values, context, hasSupplier);
      if (problem) return Modal.error(problem);
      const last = edited.get();
      const { item_num } = last.record;
      edited.set(values.item_num ? { record: values } : { ...last, record: { ...values, item_num } });
      await submit({ audit: false });
    },
    async saveTemplate() {
      if (await confirm($t({ defaultMessage: '保存模板?' }))) void keep();
    },
  };
}
