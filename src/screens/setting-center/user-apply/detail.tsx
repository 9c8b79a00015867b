import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields } from '#/components/form/FormFields';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { useSteps } from '#/documents/steps';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { stepsOf } from '#/screens/setting-center/user-apply/applicationSteps';
import { useApplicationRows } from '#/screens/setting-center/user-apply/useApplicationRows';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  readUserCenterApplyService,
  type UserApplication,
  type UserApplicationState,
} from '#/services/user/userCenterService';
import {
  isOwn,
  mayApply,
  mayDecide,
  newApplication,
  type UserApplicationDraft,
} from '#/trade/user/application/application';
import { type EditedApplication, userApplicationKind, withoutPassword } from '#/trade/user/application/applicationKind';
import { missingAccess } from '#/trade/user/application/approval';

export interface Params {
  /** Absent for a new application. */
  id?: number;
}

interface Props {
  navigation: ScreenNavigation;
  opened: UserApplicationDraft;
  missing: readonly string[];
  reload: () => void;
}

function Application({ navigation, opened, missing, reload }: Props) {
  const { document, record, change, finish } = useEditedRecord<EditedApplication>(
    () => ({ record: opened }),
    withoutPassword,
  );
  const { person, groups } = useApplicationRows(record, change);
  const isEditable = record.state === 'CREATED' && isOwn(opened) && mayApply(getSession());
  const show = (title: string, tab?: UserApplicationState) => {
    finish();
    navigation.replace('setting-center/user-apply/result', { type: 'success', title, tab });
  };
  const save = useDocumentSubmit(userApplicationKind, document, ({ how }) =>
    how.audit
      ? show($t({ defaultMessage: '提交成功' }), 'APPLIED')
      : show($t({ defaultMessage: '保存成功' }), 'CREATED'),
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

/** Edits an application for a new user of the company, or shows its state. */
function ApplicationScreen({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params ?? {};
  const found = useLoad(async (): Promise<UserApplicationDraft> => {
    if (id === undefined) return newApplication();
    const application = await readUserCenterApplyService({ id });
    if (!application) throw new Error($t({ defaultMessage: '申请单不存在' }));
    // An application that was stored unfinished lacks its empty lists.
    return { ...newApplication(), ...application };
  }, [id]);
  // Only users who may decide can complete an approval. A request finds the missing parts.
  const { data: missing = [], reload: lookAgain } = useLoad(
    async () => {
      const application = found.data as UserApplication | undefined;
      if (application?.state !== 'AUDITED' || !mayDecide(application, getSession())) return [];
      return missingAccess(application);
    },
    [found.data],
    { onError: tellFailure },
  );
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
