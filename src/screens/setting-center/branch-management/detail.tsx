import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { type Change, type FormGroup, picked } from '#/components/form/formRows';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { askText } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { pickPlace } from '#/components/picker/pickers';
import { whitespace } from '#/components/theme/themeTokens';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import {
  type DeliveryRule,
  SET_CREDIT_LIMIT,
  saveBranchCreditLimit,
  type UserCenterBranchRecord,
} from '#/services/user/userCenterService';
import { branchKind, type EditedBranch, needsPlace } from '#/trade/branch/branchKind';
import { atPlace, hasPoint, regionOf } from '#/trade/branch/branchPlace';
import { mayEditBranchPhone, maySeeBranchPhone } from '#/trade/branch/branchRights';
import type { OpenedBranch } from '#/trade/branch/openedBranch';
import { pickRegion } from '#/trade/branch/regions';

export type Params = OpenedBranch;

/** Finds the branch on the map. A typed address changes neither the region nor the position. */
const chooseAddress = (branch: UserCenterBranchRecord): Promise<Change<UserCenterBranchRecord> | undefined> => {
  const { longitude, latitude, address } = branch;
  const known = hasPoint(branch)
    ? { point: { lng: Number(longitude), lat: Number(latitude) }, name: address ?? '' }
    : undefined;
  return picked(pickPlace({ address: [...regionOf(branch), address ?? ''].join(''), known }), (_, place) =>
    atPlace(place),
  );
};

const rowsOf = (branch: UserCenterBranchRecord, isPlaceNeeded: boolean): FormGroup<UserCenterBranchRecord> => ({
  rows: [
    {
      type: 'text',
      title: $t({ defaultMessage: '联系电话' }),
      field: 'phone',
      keyboard: 'phone-pad',
      required: mayEditBranchPhone(),
      visible: maySeeBranchPhone(),
      locked: !mayEditBranchPhone(),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '行政区划' }),
      required: isPlaceNeeded,
      text: regionOf(branch).join(' '),
      placeholder: $t({ defaultMessage: '请选择地区' }),
      open: () =>
        picked(pickRegion(regionOf(branch)), (_, [province, city, district]) => ({ province, city, district })),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '详细地址' }),
      required: isPlaceNeeded,
      text: branch.address || undefined,
      open: () => chooseAddress(branch),
    },
  ],
});

/** Returns the credit limit, and the function that asks for a new one and sends it at once. */
function useCreditLimit(branch: DocumentStore<EditedBranch>) {
  const limit = useDocumentState(branch, ({ creditLimit }) => creditLimit) ?? undefined;
  const { run: send } = useRequest(
    async (credit_limit: number) => {
      await saveBranchCreditLimit({ branch_id: branch.get().record.id, credit_limit });
      return credit_limit;
    },
    {
      onSuccess(creditLimit) {
        branch.set({ ...branch.get(), creditLimit });
        Toast.success($t({ defaultMessage: '保存成功' }), 1);
      },
    },
  );
  const change = async () => {
    const before = limit === undefined ? '' : String(limit);
    const text = await askText($t({ defaultMessage: '信用额度' }), {
      defaultValue: before,
      keyboardType: 'numeric',
      maxLength: 50,
    });
    if (!text || text === before) return;
    if (/^[0-9]+(\.[0-9]+)?$/.test(text)) void send(Number(text));
    else Toast.fail($t({ defaultMessage: '请输入数字' }), 1);
  };
  return { limit, change };
}

/** Shows the delivery rule. It is edited in the system that takes the orders. */
const Delivery = ({ title, rule }: { title: string; rule?: DeliveryRule }) =>
  rule && (
    <InfoCard
      title={title}
      facts={[
        [$t({ defaultMessage: '配送范围(米)' }), rule.delivery_radius],
        [$t({ defaultMessage: '起送金额(元)' }), rule.delivery_min_money],
      ]}
    />
  );

/** Edits a branch's record in the user centre: its contacts, its address and its credit limit. */
function EditBranch({ navigation, route }: ScreenProps<Params>) {
  const { userCenterBranch: opened, scenes, vioBranch, transferInfoOfZOR2, transferInfoOfKESTO } = route.params;
  const { document, record, change, finish } = useEditedRecord<EditedBranch>(() => ({
    record: opened,
    opened,
    scenes,
    creditLimit: opened.credit_limit,
  }));
  const credit = useCreditLimit(document);
  const save = useDocumentSubmit(branchKind, document, () => {
    finish();
    navigation.replace('setting-center/branch-management/result', {
      type: 'success',
      title: $t({ defaultMessage: '保存成功' }),
    });
  });
  const creditRow: FormGroup<UserCenterBranchRecord> = {
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '信用额度' }),
        text: credit.limit === undefined ? undefined : String(credit.limit),
        locked: !may(SET_CREDIT_LIMIT),
        async open() {
          await credit.change();
          return undefined;
        },
      },
    ],
  };
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <InfoCard
          facts={[
            [$t({ defaultMessage: '门店名称' }), opened.name],
            [$t({ defaultMessage: '门店代码' }), opened.code],
            !!vioBranch && [$t({ defaultMessage: '门店类型' }), inWords(vioBranch.branchType)],
          ]}
        />
        <FormFields draft={record} onChange={change} groups={[rowsOf(record, needsPlace(scenes)), creditRow]} />
        <View style={styles.gap} />
        <Delivery title={$t({ defaultMessage: '商城配送' })} rule={transferInfoOfZOR2} />
        <Delivery title={$t({ defaultMessage: '餐饮配送' })} rule={transferInfoOfKESTO} />
      </ScrollView>
      <ConfirmFooter onPress={() => void save({ audit: false })}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Form>
  );
}

const styles = StyleSheet.create({ gap: { height: whitespace } });

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/branch-management/detail',
  component: EditBranch,
  options: { title: $t({ defaultMessage: '门店信息' }) },
});
