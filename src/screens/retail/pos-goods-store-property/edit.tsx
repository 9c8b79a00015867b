import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useEdited } from '#/components/form/useEdited';
import { Toast } from '#/components/overlay/Toast';
import { InfoCard } from '#/documents/InfoCard';
import { useSteps } from '#/documents/steps';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { attributeFacts, attributeRows } from '#/trade/till/itemAttribute/attributeRows';
import type { BranchItemAttribute } from '#/trade/till/itemAttribute/branchItemAttributeService';
import { savingAttribute } from '#/trade/till/itemAttribute/savingAttribute';

export interface Params {
  order: BranchItemAttribute;
  /** The category of the list. */
  category: string;
}

/** Edits how the branch sells one product, or one of its grades. */
function BranchAttribute({ navigation, route }: ScreenProps<Params>) {
  const { order: opened, category } = route.params;
  const [record, setRecord, letGo] = useEdited(opened);
  // After a failed save the typed data stays on the screen.
  const take = useSteps(() => {});
  const saving = savingAttribute(category, () => {
    letGo();
    Toast.success($t({ defaultMessage: '操作成功' }), 1);
    closeScreen(navigation, route);
  });
  const edited = { opened, record };
  return (
    <FormPage
      head={<InfoCard facts={attributeFacts(record)} />}
      draft={record}
      onChange={setRecord}
      groups={[{ rows: attributeRows(record) }]}
    >
      <ConfirmFooter disabled={!saving.isOffered(edited)} onPress={() => void take(saving, edited)}>
        {saving.text}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-goods-store-property/edit',
  component: BranchAttribute,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
