import { useEffect } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { Form } from '#/components/input/Form';
import { Toast } from '#/components/overlay/Toast';
import { NoData } from '#/components/page/NoData';
import { useSubmitApplication } from '#/screens/setting-center/new-product-application/useSubmitApplication';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { AUDIT_APPLICATIONS, EDIT_APPLICATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import { ProductForm } from '#/trade/goods/company/ProductForm';
import { useProductEditor } from '#/trade/goods/company/useProductEditor';
import { volumeRows } from '#/trade/goods/company/volumeRows';
import { PosItemStatus } from '#/trade/goods/companyApplication/application';
import { unlockApplication } from '#/trade/goods/companyApplication/applicationLock';
import { applicationValues } from '#/trade/goods/companyApplication/editorForm';
import type { OpenedApplication } from '#/trade/goods/companyApplication/openApplication';

/** Without an id the application is new. */
export type Params = OpenedApplication;

/** Releases the lock of an application when its editor closes. Draws nothing. */
function ApplicationLock({ applyId }: { applyId: number }) {
  useEffect(() => {
    // A sign-out also closes the editor, and then there is no user.
    const { name } = getSession().unionUser;
    return () => unlockApplication(applyId, name);
  }, [applyId]);
  return null;
}

/** Edits an application for new goods, with their future record. */
function ApplicationEditor({ navigation, route }: ScreenProps<Params>) {
  const { item, settingParams, locked = false } = route.params;
  const editor = useProductEditor(() => applicationValues(item), { settings: settingParams, itemApplication: true });
  const { apply_id, item_name } = editor.values;
  const letGo = useKeepChanges(editor.isChanged);

  const isPending = item.apply_positem_state_code === PosItemStatus.AUDITING;
  // A saved application can only be changed with its lock. Its auditor may correct it.
  const isOpen = isPending && (!apply_id || locked);
  const mayEdit = isOpen && mayInBase(EDIT_APPLICATIONS);
  const mayAudit = isOpen && !!apply_id && mayInBase(AUDIT_APPLICATIONS);
  const hasSupplier = !isSupermarket(editor.context.session.user);

  const done = () => Toast.success($t({ defaultMessage: '操作成功' }), 3);
  const leave = () => {
    letGo();
    done();
    navigation.goBack();
  };
  const showResult = (title: string) => {
    letGo();
    navigation.replace('setting-center/new-product-application/result', { type: 'success', title });
  };
  const { handleSubmit, saveTemplate } = useSubmitApplication(editor, {
    hasSupplier,
    onCreated: leave,
    onUpdated: (application) => {
      if (!application) return leave();
      editor.reopen(applicationValues(application));
      done();
    },
    onPassed: () => showResult($t({ defaultMessage: '审核成功' })),
    onRejected: () => showResult($t({ defaultMessage: '驳回成功' })),
    onTemplate: () => Toast.success($t({ defaultMessage: '模板保存成功' }), 3),
  });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '保存模板' }), disabled: !mayEdit, onPress: () => void saveTemplate() },
    { title: $t({ defaultMessage: '驳回' }), disabled: !mayAudit, onPress: () => handleSubmit('reject') },
    {
      title: $t({ defaultMessage: '审核详情' }),
      disabled: isPending,
      onPress: () => navigation.navigate('setting-center/new-product-application/audit-details', { item }),
    },
  ]);

  return (
    <Form>
      {locked && apply_id ? <ApplicationLock applyId={apply_id} /> : null}
      <ScrollView keyboardShouldPersistTaps="handled">
        <ProductForm
          editor={editor}
          readOnly={!mayEdit && !mayAudit}
          hasSupplier={hasSupplier}
          more={[volumeRows(editor.values)]}
        />
      </ScrollView>
      {(mayEdit || mayAudit) && (
        <ActionFooter
          left={null}
          actions={[
            mayEdit && {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              disabled: !item_name,
              onPress: () => handleSubmit('save'),
            },
            mayAudit && {
              text: $t({ defaultMessage: '审核' }),
              type: 'primary',
              disabled: !item_name,
              onPress: () => handleSubmit('pass'),
            },
          ]}
        />
      )}
    </Form>
  );
}

const Screen = (screen: ScreenProps<Params>) =>
  screen.route.params?.item ? <ApplicationEditor {...screen} /> : <NoData />;

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-product-application/edit',
  component: Screen,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
