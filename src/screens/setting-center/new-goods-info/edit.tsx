import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { Form } from '#/components/input/Form';
import { Toast } from '#/components/overlay/Toast';
import { NoData } from '#/components/page/NoData';
import { useSaveProduct } from '#/screens/setting-center/new-goods-info/useSaveProduct';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import { openedValues } from '#/trade/goods/company/editorValues';
import type { OpenedProduct } from '#/trade/goods/company/openProduct';
import { ProductForm } from '#/trade/goods/company/ProductForm';
import { useProductEditor } from '#/trade/goods/company/useProductEditor';

/** The record of a company's product. Without a number it becomes a new product. */
export type Params = OpenedProduct;

function ProductEditor({ navigation, route }: ScreenProps<Params>) {
  const { item, settingParams, productCategories = [] } = route.params;
  const isNew = !item.item_num;
  const editor = useProductEditor(
    () => {
      const values = openedValues(item);
      const [first] = productCategories;
      return isNew && !values.item_category?.length && first ? { ...values, item_category: [first] } : values;
    },
    { settings: settingParams },
  );
  const letGo = useKeepChanges(editor.isChanged);

  // Shops of a supermarket choose their suppliers themselves, unless the company requires one in the record.
  const { user } = editor.context.session;
  const hasSupplier = isNew && (!isSupermarket(user) || !!settingParams.add_item_must_add_store_item_supplier);

  const done = () => Toast.success($t({ defaultMessage: '操作成功' }), 3);
  const { save, saveTemplate } = useSaveProduct(editor, {
    hasSupplier,
    onCreated: () => {
      letGo();
      const title = $t({ defaultMessage: '操作成功' });
      navigation.replace('setting-center/new-goods-info/result', { type: 'success', title });
    },
    onUpdated: (record) => {
      done();
      editor.reopen(record && openedValues(record));
    },
    onTemplate: () => {
      editor.keptAsTemplate();
      done();
    },
  });
  const readOnly = !mayInBase(ARCHIVE + (isNew ? '新增' : '编辑'));
  useHeaderActions(
    navigation,
    isNew && !readOnly
      ? [{ title: $t({ defaultMessage: '保存模板' }), onPress: () => void saveTemplate() }]
      : undefined,
  );
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ProductForm editor={editor} readOnly={readOnly} hasSupplier={hasSupplier} />
      </ScrollView>
      {!readOnly && <ConfirmFooter disabled={!editor.values.item_name} onPress={() => void save()} />}
    </Form>
  );
}

const Screen = (screen: ScreenProps<Params>) =>
  screen.route.params?.item ? <ProductEditor {...screen} /> : <NoData />;

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/edit',
  component: Screen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
