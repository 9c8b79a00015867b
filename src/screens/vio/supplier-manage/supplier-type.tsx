import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useEdited } from '#/components/form/useEdited';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { confirm } from '#/components/overlay/ask';
import { isAllowed } from '#/components/session/isAllowed';
import { joinChanges } from '#/documents/readAgain';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getSupplierTypes, type SupplierTypeRecord, saveSupplierType } from '#/trade/purchase/supplier/supplierService';

export interface Params {
  isAdd: boolean;
  type: SupplierTypeRecord;
  /** Receives the saved type. */
  onChange?: (type: SupplierTypeRecord) => void;
}

/** Saves a type. Changes that others have made since it was opened stay. */
async function saveType({ isAdd, type: opened }: Params, held: SupplierTypeRecord): Promise<SupplierTypeRecord> {
  const known = isAdd ? [] : await getSupplierTypes();
  const now = known.find(({ supplierCategoryCode }) => supplierCategoryCode === opened.supplierCategoryCode);
  const facts = ({ supplierCategoryName }: SupplierTypeRecord) =>
    [[$t({ defaultMessage: '名称' }), supplierCategoryName]] as const;
  const type = now ? await joinChanges({ opened, held, now }, { facts }) : held;
  await saveSupplierType(type, isAdd);
  return type;
}

function SupplierTypeEditor({ navigation, route }: ScreenProps<Params>) {
  const { type: opened, onChange } = route.params;
  const [type, setType, letGo] = useEdited(opened);

  const { run: save } = useRequest(saveType, {
    onSuccess: (saved) => {
      letGo();
      onChange?.(saved);
      navigation.navigate('vio/supplier-manage/supplier-types');
    },
  });
  const askAndSave = async () => {
    if (!isAllowed('供应商编辑')) return;
    const title = $t({ defaultMessage: '保存' });
    if (await confirm($t({ defaultMessage: '请确认是否保存供应商类型?' }), { title })) void save(route.params, type);
  };

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <InputItem
          required
          title={$t({ defaultMessage: '名称' })}
          value={type.supplierCategoryName}
          maxLength={50}
          onChangeText={(supplierCategoryName) => setType({ ...type, supplierCategoryName })}
        />
        <InputItem
          required
          title={$t({ defaultMessage: '代码' })}
          value={type.supplierCategoryCode}
          maxLength={20}
          // The code is the key of the type.
          editable={!opened.supplierCategoryCode}
          onChangeText={(supplierCategoryCode) => setType({ ...type, supplierCategoryCode })}
        />
      </ScrollView>
      <ConfirmFooter
        disabled={!type.supplierCategoryName || !type.supplierCategoryCode}
        onPress={() => void askAndSave()}
      >
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/supplier-type',
  component: SupplierTypeEditor,
  options: { title: $t({ defaultMessage: '供应商类型' }) },
});
