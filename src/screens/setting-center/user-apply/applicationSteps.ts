import { askText, confirm } from '#/components/overlay/ask';
import type { Step } from '#/documents/steps';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { UserApplication, UserApplicationState } from '#/services/user/userCenterService';
import { isOwn, mayDecide } from '#/trade/user/application/application';
import {
  approveApplication,
  completeAccess,
  rejectApplication,
  withdrawApplication,
} from '#/trade/user/application/approval';

/** An application with the data that its steps need. */
interface Case {
  application: UserApplication;
  /** The missing parts of an approved user. */
  missing: readonly string[];
  reason?: string;
}

const asks = (question: string) => () => confirm(question);

/** Returns the decisions about an application, and the steps that are missing after an approval. */
export const stepsOf = (
  show: (title: string, tab?: UserApplicationState) => void,
): (Step<Case> & { type: string })[] => [
  {
    text: $t({ defaultMessage: '撤回' }),
    type: 'warning',
    isOffered: ({ application }) => application.state === 'APPLIED' && isOwn(application),
    checks: [asks($t({ defaultMessage: '请确认是否撤回申请单?' }))],
    act: ({ application: { id, simple_branch_groups } }) => withdrawApplication({ id, simple_branch_groups }),
    // Whoever withdraws an application usually changes it next.
    after: () => show($t({ defaultMessage: '撤回成功' }), 'CREATED'),
  },
  {
    text: $t({ defaultMessage: '同意' }),
    type: 'primary',
    isOffered: ({ application }) => application.state === 'APPLIED' && mayDecide(application, getSession()),
    checks: [asks($t({ defaultMessage: '请确认是否同意申请单?' }))],
    act: ({ application }) => approveApplication(application),
    after: () => show($t({ defaultMessage: '审核成功' })),
  },
  {
    text: $t({ defaultMessage: '驳回' }),
    type: 'error',
    isOffered: ({ application }) => application.state === 'APPLIED' && mayDecide(application, getSession()),
    checks: [
      async (now) => {
        const placeholder = $t({ defaultMessage: '请输入原因' });
        const reason = await askText($t({ defaultMessage: '原因' }), { placeholder, maxLength: 120 });
        return !!reason && { doc: { ...now, reason }, next: 'goOn' };
      },
    ],
    act: ({ application: { id, simple_branch_groups }, reason }) =>
      rejectApplication({ id, simple_branch_groups, reject_reason: reason }),
    after: () => show($t({ defaultMessage: '驳回成功' })),
  },
  {
    text: $t({ defaultMessage: '继续开通' }),
    type: 'primary',
    isOffered: ({ application, missing }) => missing.length > 0 && mayDecide(application, getSession()),
    checks: [
      ({ missing }) =>
        confirm(
          $t(
            { defaultMessage: '该用户尚未开通：{names}。是否继续开通？' },
            { names: missing.join($t({ defaultMessage: '、' })) },
          ),
        ),
    ],
    act: ({ application }) => completeAccess(application),
    after: () => show($t({ defaultMessage: '开通成功' })),
  },
];
