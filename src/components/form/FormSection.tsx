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
  /** `change` is for content that isn't a row, such as pictures. */
  groups: (draft: Draft, change: (update: (held: Draft) => Draft) => void) => readonly FormGroup<Draft>[];
  /** Returns why the screen must stay open. The text is shown. */
  check?: (draft: Draft) => string | undefined;
  /** Returns why a change is refused. The record stays as it is, and the text is shown. */
  refuse?: (changes: Partial<Draft>) => string | undefined;
  /** Removes the part from the record. Resolves to false when the user declines. */
  remove?: () => Promise<boolean>;
  /** Whether the part can be handed back. */
  isComplete?: (draft: Draft) => boolean;
  /** Shows the values as texts, without a way to hand them back. */
  readOnly?: boolean;
  /** The text of the button; "完成" unless given. */
  action?: string;
  /** Also shows the button where the part is read-only. It then only closes the screen. */
  keepsButton?: boolean;
}

/** A screen for a part of a record. It edits a copy, which the button hands back. */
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
