import type { FormRow } from '#/components/form/formRows';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Activity } from '#/trade/mall/activity/activity';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { entryGroups } from '#/trade/mall/activity/entryGroups';
import { TermsPart } from '#/trade/mall/activity/TermsPart';

/** What members of one level pay. */
interface Levelled {
  member_level: number;
}

interface Props<Draft extends Activity, Entry extends Levelled> extends ScreenProps<ItemParams<Draft>> {
  entriesOf: (activity: Draft) => readonly Entry[] | null | undefined;
  put: (entries: Entry[]) => Partial<Draft>;
  rows: (entry: Entry) => FormRow<Entry>[];
  /** The price of a level that is new. */
  fresh: (level: MallOption) => Entry;
  /** What a level is called that the mall doesn't list, or not yet. */
  nameOf: (entry: Entry) => string | undefined;
  levels?: readonly MallOption[];
}

/** The prices of members, by their level. */
export function LevelPrices<Draft extends Activity, Entry extends Levelled>(props: Props<Draft, Entry>) {
  const { navigation, route, entriesOf, put, rows, fresh, nameOf, levels } = props;
  const nameIn = (entry: Entry): string =>
    levels?.find(({ value }) => value === entry.member_level)?.label ??
    nameOf(entry) ??
    $t({ defaultMessage: '等级{level}' }, { level: entry.member_level });
  const putIn = (held: Draft, update: (entries: Entry[]) => Entry[]) => put(update([...(entriesOf(held) ?? [])]));

  return (
    <TermsPart
      navigation={navigation}
      route={route}
      groups={(activity, change, locked) => {
        const entries = entriesOf(activity) ?? [];
        const choose = async () => {
          const chosen = await pickOptions<number>({
            title: $t({ defaultMessage: '选择会员等级' }),
            value: entries.map((entry) => ({ value: entry.member_level, label: nameIn(entry) })),
            fetch: getMemberList,
          });
          if (!chosen) return;
          const entryOf = (all: readonly Entry[], level: MallOption) =>
            all.find(({ member_level }) => member_level === level.value) ?? fresh(level);
          change((held) => ({ ...held, ...putIn(held, (all) => chosen.map((level) => entryOf(all, level))) }));
        };
        return entryGroups<Draft, Entry>({
          entries,
          title: nameIn,
          rows,
          put: putIn,
          change,
          choose: () => void choose(),
          add: $t({ defaultMessage: '新增会员等级' }),
          remove: $t({ defaultMessage: '删除该会员优惠' }),
          locked,
        });
      }}
    />
  );
}
