import type { FormGroup, FormRow } from '#/components/form/formRows';
import { type Activity, hasBegun } from '#/trade/mall/activity/activity';
import {
  type ActivityField,
  asBegun,
  type FieldName,
  type Fields,
  type HeldActivity,
  rowsOf,
  type Table,
} from '#/trade/mall/activity/activityFields';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';
import { asMedia, type MediaAddress } from '#/trade/mall/media/uploads';

/** Fields that are shown as one group. Each picture has a group of its own. */
export type FieldGroup<Draft> = readonly FieldName<Draft>[] | { title: string; fields: readonly FieldName<Draft>[] };
export const namesIn = <Draft,>(group: FieldGroup<Draft>): readonly FieldName<Draft>[] =>
  'fields' in group ? group.fields : group;

/** What the tabs and screens of an editor are drawn from. */
export interface ActivityForm<Draft> extends HeldActivity<Draft> {
  kind: Table<Draft>;
  /** Whether state and rights allow changes. */
  isEditable: boolean;
  /** Changes the activity. Fields that are fixed once it runs keep their values. */
  change: (update: (held: Draft) => Draft) => void;
  groups: (...groups: FieldGroup<Draft>[]) => FormGroup<Draft>[];
  /** Rows to put among others. */
  rows: (...fields: FieldName<Draft>[]) => FormRow<Draft>[];
  /** Whether a field can't be changed, or not any more. */
  isLocked: (field: FieldName<Draft>) => boolean;
}

type Media = MediaAddress | null | undefined;
const mediaIn = (record: object, field: string) => {
  const held = (record as Record<string, Media>)[field];
  return held ? asMedia(held) : null;
};

export function formOf<Draft extends Activity>(
  kind: Table<Draft>,
  held: HeldActivity<Draft>,
  isEditable: boolean,
  put: ActivityForm<Draft>['change'],
): ActivityForm<Draft> {
  const fields: Fields<Draft> = kind.fields(held);
  const fieldOf = (name: FieldName<Draft>): ActivityField<Draft> => fields[name] ?? {};
  const isFixed = (name: FieldName<Draft>) => hasBegun(held.record) && !fieldOf(name).isOpen;
  const isLocked = (name: FieldName<Draft>) => !isEditable || isFixed(name);
  const change: ActivityForm<Draft>['change'] = (update) =>
    put((now) => (hasBegun(now) ? asBegun(kind, update(now), now, held.opened) : update(now)));
  const rows = (...names: FieldName<Draft>[]) => names.flatMap((name) => rowsOf(fieldOf(name), isFixed(name)));
  const picture = (name: FieldName<Draft>): FormGroup<Draft>[] => {
    const { picture: look } = fieldOf(name);
    if (!look) return [];
    const slot = (
      <SingleMedia
        kind={look.kind}
        value={mediaIn(held.record, name)}
        locked={isLocked(name)}
        onChange={(update) => change((now) => ({ ...now, [name]: update(mediaIn(now, name)) ?? look.none ?? null }))}
      />
    );
    return [{ title: look.title, rows: [], below: slot }];
  };
  return {
    ...held,
    kind,
    isEditable,
    change,
    groups: (...groups) =>
      groups.flatMap((group) => {
        const [names, title] = [namesIn(group), 'title' in group ? group.title : undefined];
        const shown = rows(...names);
        return [...(shown.length ? [{ title, rows: shown }] : []), ...names.flatMap(picture)];
      }),
    rows,
    isLocked,
  };
}
