import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields, settleFields } from '#/components/form/FormFields';
import { formFacts } from '#/components/form/formFacts';
import type { FormGroup } from '#/components/form/formRows';
import { Form } from '#/components/input/Form';
import { factsChangedByBoth } from '#/documents/changedByBoth';
import { type DocumentStore, recordChanger, useDocumentState } from '#/documents/documentStore';
import { savedAs, showResult, type WayOn } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import type { Saved, SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { $t } from '#/services/text/intl';

interface Props<State extends { record: object }, Reply> {
  document: DocumentStore<State>;
  kind: SavedKind<State, Reply>;
  groups: (state: State) => readonly FormGroup<State['record']>[];
  editable: boolean;
  /** The buttons that state and rights allow. "off" shows a button that can't be pressed. */
  buttons: {
    save?: boolean | 'off';
    audit?: boolean | 'off';
    /** A call that is declared with `once`. Only a saved record has this button. */
    remove?: (record: State['record']) => Promise<unknown>;
  };
  /** Further buttons of the result page. */
  again?: WayOn | readonly WayOn[];
  /** Opens the saved record from the result page, by its number. */
  open?: (number: string) => unknown;
  /** Takes the place of the usual result page after a save, such as one that leads to a payment. */
  onSaved?: (saved: Saved<State, Reply>) => void;
  /** Stands at the left of the buttons, such as the amount. */
  left?: ReactNode;
  /** Takes the place of the buttons of a record that can't be changed any more. */
  footer?: ReactNode;
  /** Stands above the rows. */
  head?: ReactNode;
  /** Stands below them, such as lines. */
  children?: ReactNode;
}

/** Edits a record without goods that is saved and audited, such as a payment in advance. */
export function RecordEditor<State extends { record: object }, Reply>(props: Props<State, Reply>) {
  const {
    document,
    kind,
    groups,
    editable,
    buttons,
    again,
    open,
    onSaved,
    left = null,
    footer,
    head,
    children,
  } = props;
  type Edited = State['record'];
  const state = useDocumentState(document, (held) => held);
  const change = recordChanger(document);
  const showSaved = (saved: Saved<State, Reply>) =>
    showResult({
      document: open && savedAs(document, saved, open),
      again,
      replaces: !!document.key,
      clear: saved.clear,
    });
  // Leaves pictures out, as a save never replaces those of others.
  const factsOf = (doc: State) => {
    const shown = kind.apart?.set(doc, undefined) ?? doc;
    return groups(shown).flatMap(({ rows }) => formFacts(shown.record as Edited, rows));
  };
  const save = useDocumentSubmit(kind, document, onSaved ?? showSaved, undefined, (moments) =>
    factsChangedByBoth(moments, factsOf),
  );
  const submit = (audit: boolean) => {
    const held = document.get();
    change((record) => settleFields(record, (draft) => groups({ ...held, record: draft })));
    void save({ audit });
  };
  const entryOf = useMenuSteps(document);
  const { remove } = buttons;
  const removing =
    remove &&
    entryOf(
      removal($t({ defaultMessage: '请确认是否删除？' }), {
        isOffered: () => !!document.key,
        act: (record: Edited) => remove(record),
        after: () => showResult({ again, replaces: true }),
      }),
      state.record,
    );
  const button = (offer: boolean | 'off' | undefined, text: string, type: string, audit: boolean) =>
    offer && { text, type, disabled: offer === 'off', onPress: () => submit(audit) };

  return (
    <KeepChanges document={document}>
      <Form>
        <ScrollView keyboardShouldPersistTaps="handled">
          {head}
          <FormFields draft={state.record as Edited} onChange={change} groups={groups(state)} readOnly={!editable} />
          {children}
        </ScrollView>
        {editable ? (
          <ActionFooter
            left={left}
            actions={[
              removing && { text: $t({ defaultMessage: '删除' }), type: 'error', onPress: removing.onPress },
              button(buttons.save, $t({ defaultMessage: '保存' }), 'warning', false),
              button(buttons.audit, $t({ defaultMessage: '审核' }), 'primary', true),
            ]}
          />
        ) : (
          footer
        )}
      </Form>
    </KeepChanges>
  );
}
