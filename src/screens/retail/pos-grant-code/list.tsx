import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { type Step, useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { accountBranchText } from '#/trade/till/account/accountBranchText';
import { mayBindAccounts } from '#/trade/till/account/accountRights';
import {
  authorizeAppUserList,
  authorizeCodeUnbindNew,
  type BoundFrontUser,
} from '#/trade/till/account/authorizeCodeService';

/** Shows the accounts that the user can make codes for. One answer holds all of them. */
function BoundUsers({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<BoundFrontUser>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  const unbinding: Step<BoundFrontUser> = {
    text: $t({ defaultMessage: '解绑' }),
    isOffered: mayBindAccounts,
    checks: [() => confirm($t({ defaultMessage: '是否解除该前台用户的绑定关系?' }))],
    act: ({ app_user_num }) => authorizeCodeUnbindNew({ app_user_num }),
    after() {
      renew();
      Toast.success($t({ defaultMessage: '解绑成功' }), 1);
    },
  };
  return (
    <DocumentList<BoundFrontUser>
      ref={list}
      navigation={navigation}
      limit={Number.POSITIVE_INFINITY}
      fetch={authorizeAppUserList}
      keyExtractor={({ app_user_num }) => String(app_user_num)}
      renderItem={(bindUser) => (
        <DocumentRow
          number={bindUser.app_user_name}
          tags={[{ type: 'primary', text: $t({ defaultMessage: '前台用户' }) }]}
          facts={[[$t({ defaultMessage: '门店：' }), accountBranchText(bindUser.branch)]]}
          onPress={() => navigation.navigate('retail/pos-grant-code/detail', { bindUser })}
        />
      )}
      swipe={(user) =>
        unbinding.isOffered(user) ? [{ text: unbinding.text, onPress: () => void take(unbinding, user) }] : []
      }
      footer={
        <ConfirmFooter disabled={!mayBindAccounts()} onPress={() => navigation.replace('retail/pos-grant-code/bind')}>
          {$t({ defaultMessage: '新增授权码' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-grant-code/list',
  component: BoundUsers,
  options: { title: $t({ defaultMessage: '已绑定前台用户' }) },
});
