import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Activity } from '#/trade/mall/activity/activity';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { TermsPart } from '#/trade/mall/activity/TermsPart';

interface Grouped extends Activity {
  /** How many groups there may be, and how many people make one. */
  group_count?: number | null;
  group_person_count?: number | null;
}

export type Params = ItemParams<Grouped>;

/** The number and the size of the groups. */
const GroupCount = (screen: ScreenProps<Params>) => (
  <TermsPart
    {...screen}
    groups={() => [
      {
        rows: [
          {
            type: 'number',
            title: $t({ defaultMessage: '拼团总数' }),
            field: 'group_count',
            precision: 0,
            emptyAs: null,
          },
          {
            type: 'number',
            title: $t({ defaultMessage: '单团参团人数' }),
            field: 'group_person_count',
            precision: 0,
            emptyAs: null,
          },
        ],
      },
    ]}
    check={({ group_count, group_person_count }) => {
      if (group_count === 0) return $t({ defaultMessage: '拼团总数不能为0' });
      return group_person_count === 0 ? $t({ defaultMessage: '单团参团人数不能为0' }) : undefined;
    }}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/group-count',
  component: GroupCount,
  options: () => ({ title: $t({ defaultMessage: '拼团设置' }) }),
});
