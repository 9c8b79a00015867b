import type { ReactNode } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormGroup } from '#/components/form/formRows';
import { showDone, type WayOn } from '#/documents/resultPage';
import { type Step, useSteps } from '#/documents/steps';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { $t } from '#/services/text/intl';
import type { Edited } from '#/trade/mall/stockChange';

interface Props<Value extends object> {
  opened: Value;
  save: Step<Edited<Value>>;
  /** The list that the result page offers to open. */
  list: WayOn;
  groups: (typed: Value) => FormGroup<Value>[];
  /** May ask before a change, or refuse it. */
  mayChange?: (typed: Value, next: Value) => boolean | Promise<boolean>;
  /** Keeps the fields, in place of plain texts, for users who may not save. */
  keepsFields?: boolean;
  /** A button beside the one that saves. */
  onCancel?: () => void;
  /** Stands above the form. */
  children?: ReactNode;
}

/** A form for a few values of a shop or a platform, such as a stock, with the step that saves them. */
export function EditedForm<Value extends object>(props: Props<Value>) {
  const { opened, save, list, groups, mayChange, keepsFields, onCancel, children } = props;
  const { record: typed, change, finish } = useEditedRecord(() => ({ record: opened }));
  const take = useSteps(() => {});
  const edited = { opened, typed };
  const mayEdit = save.isOffered(edited);
  const after = () => {
    finish();
    showDone(list);
  };
  const press = () => void take({ ...save, after }, edited);
  return (
    <FormPage
      head={children}
      draft={typed}
      onChange={async (update) => (!mayChange || (await mayChange(typed, update(typed)))) && change(update)}
      readOnly={!mayEdit && !keepsFields}
      groups={groups(typed)}
    >
      {mayEdit && !onCancel && <ConfirmFooter onPress={press}>{save.text}</ConfirmFooter>}
      {mayEdit && onCancel && (
        <ActionFooter
          left={null}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: onCancel },
            { text: save.text, type: 'primary', onPress: press },
          ]}
        />
      )}
    </FormPage>
  );
}
