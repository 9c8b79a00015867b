import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { settleFields } from '#/components/form/FormFields';
import { FormPage } from '#/components/form/FormPage';
import type { FormGroup } from '#/components/form/formRows';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props<Draft extends object> {
  navigation: ScreenNavigation;
  value: Draft;
  onChange?: (draft: Draft) => void;
  /** `change` is for what isn't a row, such as pictures. */
  groups: (draft: Draft, change: (update: (held: Draft) => Draft) => void) => readonly FormGroup<Draft>[];
  /** A text keeps the screen open, and is shown. */
  check?: (draft: Draft) => string | undefined;
  /** Why what was typed or chosen can't be taken. The record stays as it is, and the text is shown. */
  refuse?: (changes: Partial<Draft>) => string | undefined;
  /** Takes the part out of the record, unless the user thinks better of it. */
  remove?: () => Promise<boolean>;
  /** Whether it can be handed back yet. */
  isComplete?: (draft: Draft) => boolean;
  /** Shows the part in words. There is nothing to hand back. */
  readOnly?: boolean;
  /** What the button says; "完成" unless given. */
  action?: string;
  /** The button is there as well where the part is only read, and closes the screen. */
  keepsButton?: boolean;
}

/** A screen for a part of a record. It edits a copy, which goes back when the user presses the button. */
export function FormSection<Draft extends object>(props: Props<Draft>) {
  const { navigation, value, onChange, check, refuse, remove, isComplete, readOnly, action, keepsButton } = props;
  const groups = (held: Draft) => props.groups(held, (update) => setDraft(update));
  const [draft, setDraft, handBack, close] = useWorkingCopy(navigation, {
    value,
    onChange: (copy) => onChange?.(settleFields(copy, groups, value)),
    check: (copy) => check?.(settleFields(copy, groups, value)),
  });
  const takeOut = async () => {
    if (await remove?.()) close();
  };
  useHeaderActions(navigation, remove && [{ title: $t({ defaultMessage: '删除' }), onPress: () => void takeOut() }]);
  return (
    <FormPage draft={draft} onChange={setDraft} groups={groups(draft)} readOnly={readOnly} refuse={refuse}>
      {(!readOnly || keepsButton) && (
        <ConfirmFooter disabled={!readOnly && isComplete && !isComplete(draft)} onPress={readOnly ? close : handBack}>
          {action ?? $t({ defaultMessage: '完成' })}
        </ConfirmFooter>
      )}
    </FormPage>
  );
}
