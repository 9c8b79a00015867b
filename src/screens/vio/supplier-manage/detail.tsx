import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useRequest } from '#/components/hooks/useRequest';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type SupplierRecord, supplierProblem } from '#/trade/purchase/supplier/supplier';
import { type EditedSupplier, supplierRecordKind } from '#/trade/purchase/supplier/supplierRecordKind';
import { supplierGroups } from '#/trade/purchase/supplier/supplierRows';
import { getSupplierCode, getSupplierTypes, type SupplierTypeRecord } from '#/trade/purchase/supplier/supplierService';

export interface Params {
  supplier: SupplierRecord;
  /** Receives the saved supplier. */
  cb?: (supplier: SupplierRecord) => void;
}

/** Returns the type of the supplier by its name, even if the type was deleted. */
const typeNamed = (types: SupplierTypeRecord[], name = ''): SupplierTypeRecord =>
  types.find(({ supplierCategoryName }) => supplierCategoryName === name) ?? {
    supplierCategoryCode: '',
    supplierCategoryName: name,
    supplierCategoryEnabled: true,
  };

function SupplierEditor({ navigation, route }: ScreenProps<Params>) {
  const { supplier: opened, cb } = route.params;
  const {
    document,
    record: supplier,
    change,
    finish,
  } = useEditedRecord<EditedSupplier>(() => ({ record: opened, opened }));

  const suggestedCode = useRef('');
  const { run: suggestCode } = useRequest(getSupplierCode, {
    onSuccess: (supplierCode) => {
      // A typed code stays.
      const { supplierCode: present } = document.get().record;
      if (present && present !== suggestedCode.current) return;
      suggestedCode.current = supplierCode;
      change((held) => ({ ...held, supplierCode }));
    },
  });
  const changeType = (type?: SupplierTypeRecord) => {
    change((held) => ({ ...held, supplierKind: type?.supplierCategoryName ?? '' }));
    if (type && !opened.supplierNum) void suggestCode(type.supplierCategoryCode);
  };
  const { run: chooseType } = useRequest(getSupplierTypes, {
    onSuccess: (types) =>
      navigation.navigate('vio/supplier-manage/supplier-types', {
        type: typeNamed(types, supplier.supplierKind),
        onChange: changeType,
      }),
  });

  const save = useDocumentSubmit(supplierRecordKind, document, ({ doc, reply }) => {
    finish();
    if (cb) {
      closeScreen(navigation, route);
      cb({ ...doc.record, ...reply });
    } else {
      const title = $t({ defaultMessage: '保存成功' });
      navigation.replace('vio/supplier-manage/result', { type: 'success', title });
    }
  });

  return (
    <FormPage draft={supplier} onChange={change} groups={supplierGroups(supplier, chooseType)} refuse={supplierProblem}>
      <ConfirmFooter
        disabled={!supplier.supplierName || !supplier.supplierCode}
        onPress={() => void save({ audit: false })}
      >
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/detail',
  component: SupplierEditor,
  options: { title: $t({ defaultMessage: '供应商' }) },
});
