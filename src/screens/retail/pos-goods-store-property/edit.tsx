import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { APP_TYPE_RETAIL } from '#/services/platform/appConstants';
import { authDisabled } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import { attributeFacts, attributeRows } from '#/trade/till/itemAttribute/attributeRows';
import {
  type BranchItemAttribute,
  branchItemUpdateAttribute,
} from '#/trade/till/itemAttribute/branchItemAttributeService';

export interface Params {
  order: BranchItemAttribute;
}

const mayNotEdit = () =>
  authDisabled('经营管理-门店商品管理-零售门店商品属性-编辑', { appType: APP_TYPE_RETAIL }, '零售门店商品属性编辑');

/** How the branch sells one product, or one of its grades. */
function BranchAttribute({ navigation, route }: ScreenProps<Params>) {
  const { order } = route.params;
  const [draft, setDraft] = useState(order);
  const letGo = useKeepChanges(draft !== order);
  const { run: save } = useRequest(branchItemUpdateAttribute, {
    onSuccess() {
      letGo();
      Toast.success($t({ defaultMessage: '操作成功' }), 1);
      closeScreen(navigation, route);
    },
  });
  const ask = async () => {
    if (await confirm($t({ defaultMessage: '确认保存商品属性吗?' }))) void save(draft);
  };
  return (
    <Page>
      <ScrollView>
        <InfoCard facts={attributeFacts(draft)} />
        <FormFields draft={draft} onChange={setDraft} groups={[{ rows: attributeRows(draft) }]} />
      </ScrollView>
      <ConfirmFooter disabled={mayNotEdit()} onPress={() => void ask()}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-goods-store-property/edit',
  component: BranchAttribute,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
