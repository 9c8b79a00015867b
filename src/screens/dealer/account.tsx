import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormRow } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { isSameRecord } from '#/services/documents/changes';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, useSession } from '#/services/session/session';
import { updateUser } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { updateClient } from '#/trade/wholesale/wholesaleService';

interface Draft {
  userName: string;
  userPhone: string;
}

/** Shows the name and the phone of a wholesale client's user. */
function Account() {
  const { userId, userCode, userName, userPhone } = useSession(({ user }) => user);
  const [draft, setDraft] = useState<Draft>({ userName, userPhone });
  useKeepChanges(!isSameRecord(draft, { userName, userPhone }));
  const { run: save } = useRequest(updateClient, {
    toast: $t({ defaultMessage: '提交中' }),
    onSuccess() {
      dispatch(updateUser(draft));
      Toast.success($t({ defaultMessage: '修改成功' }));
    },
  });
  const submit = async () => {
    const title = $t({ defaultMessage: '保存用户信息' });
    if (await confirm($t({ defaultMessage: '请确认是否保存用户信息?' }), { title })) void save({ userId, ...draft });
  };
  const rows: FormRow<Draft>[] = [
    shownRow($t({ defaultMessage: '用户名' }), userCode),
    {
      type: 'text',
      title: $t({ defaultMessage: '显示姓名' }),
      field: 'userName',
      autoFocus: true,
      selectsOnFocus: true,
    },
    { type: 'text', title: $t({ defaultMessage: '手机号' }), field: 'userPhone', keyboard: 'phone-pad' },
  ];
  return (
    <FormPage draft={draft} onChange={setDraft} groups={[{ rows }]}>
      <ConfirmFooter disabled={!draft.userName || !draft.userPhone} onPress={() => void submit()}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen({
  name: 'dealer/account',
  component: Account,
  options: { title: $t({ defaultMessage: '我的账号' }) },
});
