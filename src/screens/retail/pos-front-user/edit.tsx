import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Toast } from '#/components/overlay/Toast';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mayEditAccounts } from '#/trade/till/account/accountRights';
import {
  draftFrontUser,
  type EditedFrontUser,
  type FrontUserDraft,
  frontUserKind,
  isFrontUserComplete,
  isHidden,
} from '#/trade/till/account/frontUserKind';
import { cashierLimitRows, personRows } from '#/trade/till/account/frontUserRows';
import { appUserRead, createAppUserCode, type FrontUser } from '#/trade/till/account/frontUserService';

export interface Params {
  /** The account's `app_user_num`; absent for a new one. */
  id?: number;
}

const withoutPassword = (user: FrontUserDraft) => isHidden(user.app_user_password) && { ...user, typed: '' };

function Editor({ navigation, user }: { navigation: ScreenNavigation; user?: FrontUser }) {
  const { document, record, change, finish } = useEditedRecord<EditedFrontUser>(() => {
    const opened = draftFrontUser(user);
    return { record: opened, opened };
  }, withoutPassword);
  const { run: suggestCode } = useRequest(createAppUserCode, {
    // A code that was typed since stays.
    onSuccess: (code) => code && change((held) => (held.app_user_code ? held : { ...held, app_user_code: code })),
  });
  const save = useDocumentSubmit(frontUserKind, document, () => {
    finish();
    Toast.success($t({ defaultMessage: '保存成功' }), 1);
    navigation.navigate('retail/pos-front-user/orders');
  });
  const groups = [
    personRows(record, (branch_num) => record.app_user_code || void suggestCode({ branch_num })),
    cashierLimitRows(record),
  ];
  return (
    <FormPage draft={record} onChange={change} groups={groups}>
      <ConfirmFooter
        disabled={!mayEditAccounts() || !isFrontUserComplete(record)}
        onPress={() => void save({ audit: false })}
      >
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </FormPage>
  );
}

/** Edits a cashier's account. The screen reads the account itself, as its data must not be passed between screens. */
function EditFrontUser({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params ?? {};
  const found = useLoad(async () => (id === undefined ? undefined : appUserRead({ app_user_num: id })), [id]);
  if (id === undefined) return <Editor navigation={navigation} />;
  return (
    <Loaded from={found} empty={<NoData />}>
      {(user) => <Editor navigation={navigation} user={user} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-front-user/edit',
  component: EditFrontUser,
  options: { title: $t({ defaultMessage: '前台用户' }) },
});
