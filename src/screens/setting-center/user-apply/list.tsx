import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow, type Fact, type StateTag } from '#/documents/DocumentRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import {
  listUserCenterApplyService,
  type UserApplication,
  type UserApplicationState,
} from '#/services/user/userCenterService';
import { applicationStates, mayApply } from '#/trade/user/application/application';

const tagOf = (state: UserApplicationState): StateTag | undefined =>
  ({
    CREATED: { type: 'process', text: $t({ defaultMessage: '未提交' }) } as const,
    APPLIED: { type: 'danger', text: $t({ defaultMessage: '待审批' }) } as const,
    AUDITED: { type: 'success', text: $t({ defaultMessage: '已通过' }) } as const,
    REJECTED: { type: 'error', text: $t({ defaultMessage: '已驳回' }) } as const,
  })[state];

const day = (time = ''): string => time.slice(0, 10);

const factsOf = (application: UserApplication): (Fact | false)[] => {
  const { state, branch, simple_branch_groups: groups, creator, auditor, create_at, audit_at } = application;
  const isDecided = state === 'AUDITED' || state === 'REJECTED';
  return [
    [$t({ defaultMessage: '门店：' }), [branch?.code, branch?.name].filter(Boolean).join('|')],
    state === 'AUDITED' &&
      !!groups?.length && [$t({ defaultMessage: '门店分组：' }), groups.map(({ name }) => name).join()],
    isDecided
      ? [$t({ defaultMessage: '审核人：' }), auditor?.name]
      : [$t({ defaultMessage: '申请人：' }), creator?.name],
    isDecided
      ? [$t({ defaultMessage: '审核时间：' }), day(audit_at)]
      : [$t({ defaultMessage: '申请时间：' }), day(create_at)],
  ];
};

export interface Params {
  /** The state of the shown applications. */
  tab?: UserApplicationState;
}

/** Shows the applications for new users of the company. */
function Applications({ navigation, route }: ScreenProps<Params>) {
  const mayAdd = useSession(mayApply);
  const open = (id?: number) => navigation.navigate('setting-center/user-apply/detail', { id });
  return (
    <DocumentList<UserApplication>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入用户名,手机号查询' }) }}
      tabs={applicationStates()}
      openTab={route.params?.tab}
      onTab={(tab) => navigation.setParams({ tab })}
      fetch={async ({ page, limit, keywords, tab }) =>
        (
          await listUserCenterApplyService({
            page,
            size: limit,
            state: tab as UserApplicationState,
            keywords,
            orders: [
              { property: 'create_at', direction: 'DESC' },
              { property: 'audit_at', direction: 'DESC' },
            ],
          })
        )?.content ?? []
      }
      keyExtractor={({ id }) => String(id)}
      renderItem={(application) => (
        <DocumentRow
          number={joined('|', application.phone, application.name)}
          state={tagOf(application.state)}
          facts={factsOf(application)}
          memo={[$t({ defaultMessage: '原因：' }), application.reject_reason]}
          onPress={() => open(application.id)}
        />
      )}
      footer={mayAdd && <ConfirmFooter onPress={() => open()}>{$t({ defaultMessage: '新建用户' })}</ConfirmFooter>}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/user-apply/list',
  component: Applications,
  options: { title: $t({ defaultMessage: '用户申请单' }) },
});
