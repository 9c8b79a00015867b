import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields, settleFields } from '#/components/form/FormFields';
import { Form } from '#/components/input/Form';
import { TabBar } from '#/components/page/TabBar';
import { showDone } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import type { MallOption } from '#/services/mall/mall';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import { ProductPage } from '#/trade/mall/goods/ProductPage';
import { ProductVariants } from '#/trade/mall/goods/ProductVariants';
import { markSent, type ProductDraft } from '#/trade/mall/goods/productDraft';
import {
  type EditedProduct,
  type ProductKind,
  type ProductPart,
  partToMend,
  savedProduct,
} from '#/trade/mall/goods/productKind';
import { basicRows, productMedia, settingRows, variantRows } from '#/trade/mall/goods/productRows';
import type { ProductVariant } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';
import { withAddresses } from '#/trade/mall/media/uploads';

interface Props {
  kind: ProductKind;
  opened: ProductDraft;
  templates: readonly MallOption[];
  mayEdit: boolean;
  /** How the company keeps its goods. Absent for mixed goods, whose variants belong to other goods. */
  mode?: CatalogueMode;
  /** Absent where variants aren't added in the mall. */
  addVariants?: {
    text: string;
    /** Returns undefined when the user leaves without a choice. */
    add: (held: ProductDraft) => Promise<ProductVariant[] | undefined>;
  };
  list: RouteName;
}

const tabs = (): { part: ProductPart; title: string }[] => [
  { part: 'basic', title: $t({ defaultMessage: '基本信息' }) },
  { part: 'variants', title: $t({ defaultMessage: '规格' }) },
  { part: 'settings', title: $t({ defaultMessage: '设置' }) },
  { part: 'page', title: $t({ defaultMessage: '商品详情' }) },
];

/** The editor of goods of the mall's library, and of mixed goods. */
export function MallProductEditor({ kind, opened, templates, mayEdit, mode, addVariants, list }: Props) {
  const { document, record, change, finish } = useEditedRecord<EditedProduct>(
    () => ({ record: opened, opened }),
    withAddresses,
  );
  const [part, setPart] = useState<ProductPart>('basic');
  const library = mode && { isWeighed: !!opened.weighting_flag };
  const put =
    <Field extends keyof ProductDraft>(field: Field) =>
    (update: (held: ProductDraft[Field]) => ProductDraft[Field]) =>
      change((held) => ({ ...held, [field]: update(held[field]) }));

  const submit = useDocumentSubmit(savedProduct(kind, templates), document, () => {
    finish();
    showDone(list);
  });
  const save = () => {
    // On phones a press doesn't take the focus from the typed field.
    put('param')((held) => settleFields(held, (param) => [settingRows(param, library)], opened.param));
    const settled = (variant: ProductVariant) =>
      settleFields(
        variant,
        (held) => [variantRows(held, record.param, mode)],
        opened.variants.find(({ id }) => id === variant.id),
      );
    if (mode) put('variants')((held) => markSent(held.map(settled)));
    setPart(partToMend(kind, document.get().record) ?? part);
    void submit({ audit: false });
  };
  const add = async () => {
    const variants = await addVariants?.add(record);
    if (variants) put('variants')(() => variants);
  };

  return (
    <Form>
      <TabBar
        tabs={tabs()}
        activeTab={tabs().findIndex((tab) => tab.part === part)}
        onChange={(tab) => setPart(tab.part)}
      />
      {part === 'basic' && (
        <ScrollView keyboardShouldPersistTaps="handled">
          <FormFields
            draft={record}
            onChange={change}
            groups={[basicRows(record), ...productMedia(record, put, !mayEdit)]}
            readOnly={!mayEdit}
          />
        </ScrollView>
      )}
      {part === 'variants' && (
        <ProductVariants product={record} onChange={put('variants')} mode={mode} locked={!mayEdit} />
      )}
      {part === 'settings' && (
        <ScrollView keyboardShouldPersistTaps="handled">
          <FormFields
            draft={record.param}
            onChange={put('param')}
            groups={[settingRows(record.param, library)]}
            readOnly={!mayEdit}
          />
        </ScrollView>
      )}
      {part === 'page' && (
        <ProductPage
          product={record}
          onChange={put('poster')}
          isForeign={opened.is_html && !opened.poster.length}
          locked={!mayEdit}
        />
      )}
      {mayEdit && (
        <ActionFooter
          left={null}
          actions={[
            part === 'variants' &&
              addVariants && { text: addVariants.text, type: 'primary', onPress: () => void add() },
            { text: $t({ defaultMessage: '保存' }), type: 'warning', onPress: save },
          ]}
        />
      )}
    </Form>
  );
}
