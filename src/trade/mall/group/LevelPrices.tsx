import type { FormRow } from '#/components/form/formRows';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { Activity } from '#/trade/mall/activity/activity';
import type { FieldName, Table } from '#/trade/mall/activity/activityFields';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { entryGroups } from '#/trade/mall/activity/entryGroups';

/** A price for members of one level. */
interface Levelled {
  member_level: number;
}

interface Props<Draft extends Activity, Entry extends Levelled> extends ScreenProps<PartParams<Draft>> {
  kind: Table<Draft>;
  field: FieldName<Draft> & keyof Draft;
  rows: (entry: Entry) => FormRow<Entry>[];
  /** Returns the price of a new level. */
  fresh: (level: MallOption) => Entry;
  /** Returns a name for a level that the mall doesn't list. */
  nameOf: (entry: Entry) => string | undefined;
}

/** The prices of members, by their level. */
export function LevelPrices<Draft extends Activity, Entry extends Levelled>(props: Props<Draft, Entry>) {
  const { field, rows, fresh, nameOf, ...part } = props;
  const entriesIn = (activity: Draft) => (activity[field] ?? []) as Entry[];
  const put = (held: Draft, update: (entries: Entry[]) => Entry[]) =>
    ({ [field]: update(entriesIn(held)) }) as Partial<Draft>;
  return (
    <ActivityPart
      {...part}
      fields={[[field]]}
      action={$t({ defaultMessage: '确定' })}
      onLevelsFailed={tellFailure}
      draw={({ record, names, change, isLocked }) => {
        const entries = entriesIn(record);
        const nameIn = (entry: Entry): string =>
          names?.levels?.find(({ value }) => value === entry.member_level)?.label ??
          nameOf(entry) ??
          $t({ defaultMessage: '等级{level}' }, { level: entry.member_level });
        const choose = async () => {
          const chosen = await pickOptions<number>({
            title: $t({ defaultMessage: '选择会员等级' }),
            value: entries.map((entry) => ({ value: entry.member_level, label: nameIn(entry) })),
            fetch: getMemberList,
          });
          if (!chosen) return;
          const entryOf = (all: readonly Entry[], level: MallOption) =>
            all.find(({ member_level }) => member_level === level.value) ?? fresh(level);
          change((held) => ({ ...held, ...put(held, (all) => chosen.map((level) => entryOf(all, level))) }));
        };
        return entryGroups<Draft, Entry>({
          entries,
          title: nameIn,
          rows,
          put,
          change,
          choose: () => void choose(),
          add: $t({ defaultMessage: '新增会员等级' }),
          remove: $t({ defaultMessage: '删除该会员优惠' }),
          locked: isLocked(field),
        });
      }}
    />
  );
}
