import { type Dispatch, type SetStateAction, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormRow } from '#/components/form/formRows';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { isSameRecord } from '#/services/documents/changes';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props<Draft extends object> extends Pick<ScreenProps, 'navigation' | 'route'> {
  draft: Draft;
  setDraft: Dispatch<SetStateAction<Draft>>;
  rows: FormRow<Draft>[];
  isComplete: boolean;
  save: () => Promise<unknown>;
}

/** The form for a record that was missing in a picker. Returns to the picker, where the user chooses the new record. */
export function NewRecord<Draft extends object>(props: Props<Draft>) {
  const { navigation, route, draft, setDraft, rows, isComplete, save } = props;
  const [opened] = useState(draft);
  const letGo = useKeepChanges(!isSameRecord(draft, opened));
  const { run } = useRequest(save, {
    toast: $t({ defaultMessage: '提交中' }),
    onSuccess: () => {
      letGo();
      closeScreen(navigation, route);
    },
  });
  return (
    <FormPage draft={draft} onChange={setDraft} groups={[{ rows }]}>
      <ConfirmFooter disabled={!isComplete} onPress={() => void run()} />
    </FormPage>
  );
}
