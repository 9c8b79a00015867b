import { FormSection } from '#/components/form/FormSection';
import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, isOver } from '#/trade/mall/activity/activity';
import type { Table } from '#/trade/mall/activity/activityFields';
import { type ActivityForm, type FieldGroup, formOf, namesIn } from '#/trade/mall/activity/activityForm';
import { activityIn, type PartParams } from '#/trade/mall/activity/editPart';

interface Props<Draft extends Activity> extends ScreenProps<PartParams<Draft>> {
  kind: Table<Draft>;
  /** The fields of this part. They are shown as texts once none of them can change. */
  fields: readonly FieldGroup<Draft>[];
  /** Draws the form in place of the rows of `fields`. */
  draw?: (form: ActivityForm<Draft>) => readonly FormGroup<Draft>[];
  /** The text of the button; "保存" unless given. */
  action?: string;
  /** Returns why the screen must stay open. The text is shown. */
  check?: (activity: Draft) => string | undefined;
  /** Returns why a change is refused. */
  refuse?: (changes: Partial<Draft>) => string | undefined;
  /** For parts whose rows are named after levels of members: called when these can't be read. */
  onLevelsFailed?: (error: unknown, readAgain: () => unknown) => void;
}

/** The screen for a part of an activity, such as "高级设置". */
export function ActivityPart<Draft extends Activity>({ navigation, route: { params }, ...look }: Props<Draft>) {
  const { kind, fields, draw = ({ groups }) => groups(...fields), action, check, refuse, onLevelsFailed } = look;
  const activity = activityIn(params);
  const { opened = activity, memberList, readOnly = false, onChange } = params;
  const readLevels = async () => memberList ?? getMemberList();
  const levels = useLoad(readLevels, [memberList], { onError: onLevelsFailed }).data;
  const formFor = (record: Draft, change: ActivityForm<Draft>['change'] = () => {}) =>
    formOf(kind, { record, opened, names: { levels } }, !readOnly && !isOver(record), change);
  return (
    <FormSection
      navigation={navigation}
      value={activity}
      onChange={onChange}
      readOnly={fields.flatMap(namesIn).every(formFor(activity).isLocked)}
      action={action ?? $t({ defaultMessage: '保存' })}
      groups={(held, change) => draw(formFor(held, change))}
      check={check}
      refuse={refuse}
    />
  );
}
