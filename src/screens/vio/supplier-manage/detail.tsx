import { useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { PickerItem, PickerRow } from '#/components/picker/PickerItem';
import { isAllowed } from '#/components/session/isAllowed';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type SupplierRecord, supplierProblem } from '#/trade/purchase/supplier/supplier';
import {
  getSupplierCode,
  getSupplierTypes,
  type SupplierTypeRecord,
  saveSupplier,
} from '#/trade/purchase/supplier/supplierService';

export interface Params {
  supplier: SupplierRecord;
  /** Takes the saved supplier, for whoever needs it at once. */
  cb?: (supplier: SupplierRecord) => void;
}

const named = (names: string[]) => names.map((name) => ({ label: name, value: name }));
const METHODS = named(['购销', '联营', '代销']);
const SETTLEMENT_TYPES = named(['临时指定', '指定日期', '指定周期']);
const SETTLEMENT_MODELS = named(['所属门店结算', '总部结算']);

/** A supplier of another system may have a value of its own. */
const including = (options: typeof METHODS, value?: string) =>
  !value || options.some((option) => option.value === value) ? options : [...options, ...named([value])];

const BELOW_MINIMUM_ASKS = 1;

/** The type that the supplier names, even where it is gone. */
const typeNamed = (types: SupplierTypeRecord[], name = ''): SupplierTypeRecord =>
  types.find(({ supplierCategoryName }) => supplierCategoryName === name) ?? {
    supplierCategoryCode: '',
    supplierCategoryName: name,
    supplierCategoryEnabled: true,
  };

function SupplierEditor({ navigation, route }: ScreenProps<Params>) {
  const { supplier: opened, cb } = route.params;
  const branchNum = useSession(({ user }) => user.branchNum);
  const [supplier, setSupplier] = useState(opened);
  const [suggestedCode, setSuggestedCode] = useState('');
  const isSaved = useRef(false);
  useKeepChanges(supplier !== opened, () => !isSaved.current);

  const change = (changes: Partial<SupplierRecord>) => {
    const problem = supplierProblem(changes);
    if (problem) Toast.fail(problem);
    else setSupplier((known) => ({ ...known, ...changes }));
  };

  const { run: suggestCode } = useRequest(getSupplierCode, {
    onSuccess: (code) => {
      // A code that the user has typed stays.
      if (supplier.supplierCode && supplier.supplierCode !== suggestedCode) return;
      setSuggestedCode(code);
      change({ supplierCode: code });
    },
  });
  const changeType = (type?: SupplierTypeRecord) => {
    change({ supplierKind: type?.supplierCategoryName ?? '' });
    if (type && !opened.supplierNum) void suggestCode(type.supplierCategoryCode);
  };
  const { run: chooseType } = useRequest(getSupplierTypes, {
    onSuccess: (types) =>
      navigation.navigate('vio/supplier-manage/supplier-types', {
        type: typeNamed(types, supplier.supplierKind),
        onChange: changeType,
      }),
  });

  const { run: save } = useRequest(saveSupplier, {
    onSuccess: (saved) => {
      isSaved.current = true;
      if (cb) {
        closeScreen(navigation, route);
        cb(saved);
      } else {
        const title = $t({ defaultMessage: '保存成功' });
        navigation.replace('vio/supplier-manage/result', { type: 'success', title });
      }
    },
  });
  const askAndSave = async () => {
    if (!isAllowed('供应商编辑')) return;
    const title = $t({ defaultMessage: '保存' });
    if (await confirm($t({ defaultMessage: '请确认是否保存供应商?' }), { title })) void save(supplier, branchNum);
  };

  const text = (field: 'supplierPin' | 'supplierLinkman' | 'supplierAddr' | 'supplierMemo', title: string) => (
    <InputItem
      title={title}
      value={supplier[field] ?? ''}
      maxLength={100}
      onChangeText={(typed) => change({ [field]: typed })}
    />
  );

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List renderHeader={$t({ defaultMessage: '基本信息' })}>
          <InputItem
            required
            title={$t({ defaultMessage: '名称' })}
            value={supplier.supplierName}
            maxLength={50}
            onChangeText={(supplierName) => change({ supplierName })}
          />
          <PickerRow
            title={$t({ defaultMessage: '类型' })}
            extra={supplier.supplierKind || undefined}
            onPress={() => void chooseType()}
          />
          <InputItem
            required
            title={$t({ defaultMessage: '代码' })}
            value={supplier.supplierCode}
            maxLength={20}
            onChangeText={(supplierCode) => change({ supplierCode })}
          />
          {text('supplierPin', $t({ defaultMessage: '速记码' }))}
          <PickerItem
            title={$t({ defaultMessage: '经营方式' })}
            data={including(METHODS, supplier.supplierMethod)}
            value={supplier.supplierMethod}
            onChange={(supplierMethod) => change({ supplierMethod })}
          />
        </List>
        <List renderHeader={$t({ defaultMessage: '联系方式' })}>
          {text('supplierLinkman', $t({ defaultMessage: '联系人' }))}
          <InputItem
            title={$t({ defaultMessage: '联系电话' })}
            value={supplier.supplierLinktel ?? ''}
            maxLength={20}
            keyboardType="phone-pad"
            onChangeText={(supplierLinktel) => change({ supplierLinktel })}
          />
          {text('supplierAddr', $t({ defaultMessage: '地址' }))}
        </List>
        <List renderHeader={$t({ defaultMessage: '结算' })}>
          <PickerItem
            title={$t({ defaultMessage: '结算方式' })}
            data={including(SETTLEMENT_TYPES, supplier.supplierSettlementType)}
            value={supplier.supplierSettlementType}
            onChange={(supplierSettlementType) => change({ supplierSettlementType })}
          />
          <InputItem
            title={$t({ defaultMessage: '结算日期' })}
            placeholder={$t({ defaultMessage: '每月几号，多个用逗号隔开' })}
            value={supplier.supplierSettleDays ?? ''}
            // A Chinese keyboard types a comma of its own.
            onChangeText={(days) => change({ supplierSettleDays: days.replaceAll('，', ',') })}
          />
          <NumberInputItem
            title={$t({ defaultMessage: '结算周期' })}
            value={supplier.supplierSettlePeriod ?? 0}
            precision={0}
            enableNegtive={false}
            extra={$t({ defaultMessage: '天' })}
            onChangeText={(supplierSettlePeriod) => change({ supplierSettlePeriod })}
          />
          <PickerItem
            title={$t({ defaultMessage: '结算模式' })}
            data={including(SETTLEMENT_MODELS, supplier.supplierSettlementModel)}
            value={supplier.supplierSettlementModel}
            onChange={(supplierSettlementModel) => change({ supplierSettlementModel })}
          />
        </List>
        <List renderHeader={$t({ defaultMessage: '订货' })}>
          <NumberInputItem
            title={$t({ defaultMessage: '最小订货金额' })}
            value={supplier.supplierMinOrderMoney ?? 0}
            precision={2}
            enableNegtive={false}
            extra={$t({ defaultMessage: '元' })}
            onChangeText={(supplierMinOrderMoney) => change({ supplierMinOrderMoney })}
          />
          <SwitchItem
            title={$t({ defaultMessage: '不足时提醒' })}
            value={supplier.supplierMinMoneyType === BELOW_MINIMUM_ASKS}
            onValueChange={(isOn) => change({ supplierMinMoneyType: isOn ? BELOW_MINIMUM_ASKS : 0 })}
          />
          <SwitchItem
            title={$t({ defaultMessage: '共享供应商' })}
            value={!!supplier.supplierShared}
            onValueChange={(supplierShared) => change({ supplierShared })}
          />
          <SwitchItem
            title={$t({ defaultMessage: '区域门店' })}
            value={!!supplier.areaBranch}
            onValueChange={(areaBranch) => change({ areaBranch })}
          />
          {text('supplierMemo', $t({ defaultMessage: '备注' }))}
        </List>
      </ScrollView>
      <ConfirmFooter disabled={!supplier.supplierName || !supplier.supplierCode} onPress={() => void askAndSave()}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/detail',
  component: SupplierEditor,
  options: { title: $t({ defaultMessage: '供应商' }) },
});
