import { type ReactNode, useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields, settleFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { TabBar } from '#/components/page/TabBar';
import { showDone } from '#/documents/resultPage';
import type { Press } from '#/documents/savedKind';
import { useSteps } from '#/documents/steps';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { type Activity, hasBegun, isOver, stateBy } from '#/trade/mall/activity/activity';
import type { Fault, FieldName, HeldActivity } from '#/trade/mall/activity/activityFields';
import { type ActivityForm, formOf } from '#/trade/mall/activity/activityForm';
import {
  type ActivityKind,
  type ActivityParams,
  type EditedActivity,
  hasActivityRight,
  maySave,
  openActivity,
  savedActivity,
  verbOf,
} from '#/trade/mall/activity/activityKind';
import { editorSteps, toList } from '#/trade/mall/activity/activitySteps';
import { withAddresses } from '#/trade/mall/media/uploads';

export interface ActivityTab<Draft> {
  title: string;
  groups?: readonly FormGroup<Draft>[];
  /** Stands below the rows, or in place of them, such as the goods. */
  body?: ReactNode;
  /** The name of the field that `body` edits: a fault in it opens this tab. */
  holds?: string;
  /** Completes the record as if the fields in `body` had lost the focus. */
  settle?: (held: Draft) => Draft;
  /** Whether the tab has the buttons that save. */
  saves?: boolean;
  adds?: { text: string; onPress: () => void };
}

interface Props<Draft extends Activity> extends ScreenProps<ActivityParams> {
  kind: ActivityKind<Draft>;
  tabs: (form: ActivityForm<Draft>) => readonly ActivityTab<Draft>[];
  /** The templates of delivery fees, for kinds that send parcels. */
  templates?: NonNullable<HeldActivity<Draft>['names']>['templates'];
}

/**
 * Returns the place of the tab that `holds` a field, or has a row with its title. Other fields have a screen of their
 * own, and the tab has a link to it.
 */
function tabOf<Draft>(
  tabs: readonly ActivityTab<Draft>[],
  { groups }: ActivityForm<Draft>,
  at: string,
): number | undefined {
  const namesIn = (shown: readonly FormGroup<Draft>[] = []) =>
    shown.flatMap(({ title, rows }) => (rows.length ? rows.flatMap((row) => (row ? row.title : [])) : (title ?? [])));
  const names = namesIn(groups([at as FieldName<Draft>]));
  const shows = (tab: ActivityTab<Draft>) => namesIn(tab.groups).some((name) => names.includes(name));
  const links = ({ groups = [] }: ActivityTab<Draft>) =>
    groups.some(({ rows }) => rows.some((row) => row && row.type === 'link'));
  const found = tabs.find(({ holds }) => holds === at) ?? tabs.find(shows) ?? tabs.find(links);
  return found && tabs.indexOf(found);
}

/** The editor of all activities. `kind` holds what differs between the kinds, `tabs` their rows. */
export function ActivityEditor<Draft extends Activity>(props: Props<Draft>) {
  const { kind, route } = props;
  const { id, copyOf } = route.params ?? {};
  const found = useLoad(() => openActivity(kind, { id, copyOf }), [kind, id, copyOf]);
  return (
    <Loaded from={found}>
      {(opened) => (
        // The form depends on the state of the activity, so a new state makes a new form.
        <Editor key={opened.effective_state} {...props} opened={opened as Draft} reload={found.reload} />
      )}
    </Loaded>
  );
}

/** Changes to an activity that is over can't be saved, so they aren't restored either. */
const toStore = <Draft extends Activity>(held: Draft): Draft | false => !isOver(held) && withAddresses(held);

interface EditorProps<Draft extends Activity> extends Props<Draft> {
  opened: Draft;
  reload: () => Promise<void>;
}

function Editor<Draft extends Activity>(props: EditorProps<Draft>) {
  const { navigation, kind, tabs: tabsOf, templates, opened, reload } = props;
  const { document, record, change, finish } = useEditedRecord<EditedActivity<Draft>>(
    () => ({ record: opened, opened }),
    toStore,
  );
  /** A stopped save has read the changes of others into `opened`. */
  const { opened: base } = document.get();
  /** Offers to newcomers have no levels. */
  const hasLevels = !!kind.fields({ record: opened, opened }).member_levels?.type;
  const levels = useLoad(async () => (hasLevels ? getMemberList() : []), [hasLevels], { onError: tellFailure }).data;
  const names = { templates, levels };
  const draw = (held: Draft) =>
    formOf(kind, { record: held, opened: base, names }, !isOver(held) && maySave(kind, opened), change);
  const form = draw(record);
  const tabs = tabsOf(form);
  const [active, setActive] = useState(0);
  const { groups, body, saves, adds } = tabs[active]!;

  // A failed step must not drop what was typed, so only an unchanged record is read again.
  const take = useSteps(() => void (document.get().record === opened && reload()));
  const steps = editorSteps(kind, finish);
  useHeaderActions(
    navigation,
    steps.map((step) => ({
      title: step.text,
      disabled: !step.isOffered(opened),
      onPress: () => void take(step, opened),
    })),
  );

  const lead = ({ at }: Fault) => setActive((shown) => tabOf(tabs, form, at) ?? shown);
  const submit = useDocumentSubmit(savedActivity(kind, lead), document, ({ doc }) => {
    finish();
    const again = toList(kind, stateBy(doc.record));
    showDone(again);
  });
  const save = (how: Press) => {
    // On phones a press doesn't take the focus from the typed field.
    change((held) =>
      tabsOf(draw(held)).reduce(
        (settled, { settle }) => settle?.(settled) ?? settled,
        settleFields(held, (draft) => tabsOf(draw(draft)).flatMap((tab) => tab.groups ?? []), base),
      ),
    );
    void submit(how);
  };
  // A stored activity can be audited without the right to change it.
  const mayAudit =
    kind.isAudited && !hasBegun(record) && (opened.id || form.isEditable) && hasActivityRight(kind, '审核');
  const ways = [...(form.isEditable ? [{ audit: false }] : []), ...(mayAudit ? [{ audit: true }] : [])];

  return (
    <Form>
      <TabBar tabs={tabs} activeTab={active} onChange={(_, place) => setActive(place)} />
      {groups && (
        <ScrollView key={active} keyboardShouldPersistTaps="handled">
          <FormFields draft={record} onChange={form.change} groups={groups} readOnly={!form.isEditable} />
        </ScrollView>
      )}
      {body}
      {((saves && ways.length > 0) || (adds && form.isEditable)) && (
        <ActionFooter
          left={null}
          actions={[
            form.isEditable && adds && { ...adds, type: 'primary' },
            ...(saves
              ? ways.map((how) => ({
                  text: verbOf(kind, record, how),
                  type: how.audit ? 'primary' : 'warning',
                  onPress: () => save(how),
                }))
              : []),
          ]}
        />
      )}
    </Form>
  );
}
