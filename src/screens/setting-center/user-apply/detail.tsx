import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields } from '#/components/form/FormFields';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { askText, confirm } from '#/components/overlay/ask';
import { Loaded } from '#/components/page/Loaded';
import { type Step, useSteps } from '#/documents/steps';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { useApplicationRows } from '#/screens/setting-center/user-apply/useApplicationRows';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readUserCenterApplyService, type UserApplication } from '#/services/user/userCenterService';
import {
  type ApplicationDraft,
  isOwn,
  mayApply,
  mayDecide,
  newApplication,
} from '#/trade/user/application/application';
import { type EditedApplication, userApplicationKind } from '#/trade/user/application/applicationKind';
import {
  approveApplication,
  completeAccess,
  missingAccess,
  rejectApplication,
  withdrawApplication,
} from '#/trade/user/application/approval';

export interface Params {
  /** A new application is written without it. */
  id?: number;
}

/** An application that somebody decides about. */
interface Case {
  application: UserApplication;
  /** What an approved user still lacks. */
  missing: readonly string[];
  reason?: string;
}

const asks = (question: string) => () => confirm(question);

const stepsOf = (show: (title: string) => void): (Step<Case> & { type: string })[] => [
  {
    text: $t({ defaultMessage: '撤回' }),
    type: 'warning',
    isOffered: ({ application }) => application.state === 'APPLIED' && isOwn(application, getSession()),
    checks: [asks($t({ defaultMessage: '请确认是否撤回申请单?' }))],
    act: ({ application: { id } }) => withdrawApplication({ id }),
    after: () => show($t({ defaultMessage: '撤回成功' })),
  },
  {
    text: $t({ defaultMessage: '同意' }),
    type: 'primary',
    isOffered: ({ application }) => application.state === 'APPLIED' && mayDecide(application, getSession()),
    checks: [asks($t({ defaultMessage: '请确认是否同意申请单?' }))],
    act: ({ application }) =>
      approveApplication(
        application,
        (application.simple_branch_groups ?? []).map(({ id }) => id),
      ),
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
    act: ({ application: { id }, reason }) => rejectApplication({ id, reject_reason: reason }),
    after: () => show($t({ defaultMessage: '驳回成功' })),
  },
  {
    text: $t({ defaultMessage: '继续开通' }),
    type: 'primary',
    isOffered: ({ application, missing }) => missing.length > 0 && mayDecide(application, getSession()),
    checks: [
      ({ missing }) =>
        confirm($t({ defaultMessage: '该用户尚未开通：{names}。是否继续开通？' }, { names: missing.join('、') })),
    ],
    act: ({ application }) => completeAccess(application),
    after: () => show($t({ defaultMessage: '开通成功' })),
  },
];

interface Props {
  navigation: ScreenNavigation;
  opened: ApplicationDraft;
  missing: readonly string[];
  reload: () => void;
}

function Application({ navigation, opened, missing, reload }: Props) {
  const { document, record, change, finish } = useEditedRecord<EditedApplication>(() => ({ record: opened }));
  const { person, groups } = useApplicationRows(record, change);
  const isEditable = record.state === 'CREATED' && isOwn(opened, getSession()) && mayApply(getSession());
  const show = (title: string) => {
    finish();
    navigation.replace('setting-center/user-apply/result', { type: 'success', title });
  };
  const save = useDocumentSubmit(userApplicationKind, document, ({ how }) =>
    show(how.audit ? $t({ defaultMessage: '提交成功' }) : $t({ defaultMessage: '保存成功' })),
  );
  const take = useSteps(reload);
  const now = { application: record as UserApplication, missing };
  const steps = stepsOf(show).filter((step) => step.isOffered(now));
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <FormFields draft={record} onChange={change} groups={person} readOnly={!isEditable} />
        {record.state !== 'CREATED' && (
          <FormFields draft={record} onChange={change} groups={[groups]} readOnly={record.state !== 'APPLIED'} />
        )}
      </ScrollView>
      {(isEditable || steps.length > 0) && (
        <ActionFooter
          left={null}
          actions={[
            isEditable && {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              onPress: () => void save({ audit: false }),
            },
            isEditable && {
              text: $t({ defaultMessage: '提交' }),
              type: 'primary',
              onPress: () => void save({ audit: true }),
            },
            ...steps.map((step) => ({ text: step.text, type: step.type, onPress: () => void take(step, now) })),
          ]}
        />
      )}
    </Form>
  );
}

/** Asks for a new user of the company, or shows what has become of such a wish. */
function ApplicationScreen({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params ?? {};
  const found = useLoad(async (): Promise<ApplicationDraft> => {
    if (id === undefined) return newApplication();
    const application = await readUserCenterApplyService({ id });
    if (!application) throw new Error($t({ defaultMessage: '申请单不存在' }));
    return application;
  }, [id]);
  // Only who may decide can complete an approval, and what is missing can't be told without asking.
  const { data: missing = [], reload: lookAgain } = useLoad(async () => {
    const application = found.data as UserApplication | undefined;
    if (application?.state !== 'AUDITED' || !mayDecide(application, getSession())) return [];
    return missingAccess(application);
  }, [found.data]);
  return (
    <Loaded from={found}>
      {(application) => (
        <Application
          key={application.state}
          navigation={navigation}
          opened={application}
          missing={missing}
          reload={() => {
            void found.reload();
            void lookAgain();
          }}
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/user-apply/detail',
  component: ApplicationScreen,
  options: { title: $t({ defaultMessage: '用户申请单' }) },
});
