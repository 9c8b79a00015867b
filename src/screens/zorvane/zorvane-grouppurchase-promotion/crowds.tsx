import { type FormGroup, type FormRow, rowsWithin } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { type Activity, hasBegun, type LabelEntry } from '#/trade/mall/activity/activity';
import { labelsRow, levelsRow, marksRow } from '#/trade/mall/activity/activityRows';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { CROWDS, type Crowd, type CrowdType, crowdField, type GroupPurchase } from '#/trade/mall/group/groupPurchase';

export type Params = PartParams<GroupPurchase>;

const titles = (): Record<Crowd, string> => ({
  '': $t({ defaultMessage: '活动人群' }),
  created_: $t({ defaultMessage: '开团人群' }),
  joined_: $t({ defaultMessage: '参团人群' }),
});

const types = (crowd: Crowd): { value: CrowdType; label: string }[] => [
  { value: 'ALL', label: $t({ defaultMessage: '所有客户' }) },
  ...(crowd ? [{ value: 'NEWCOMER', label: $t({ defaultMessage: '新人' }) } as const] : []),
  { value: 'LEVEL', label: $t({ defaultMessage: '指定会员等级' }) },
  { value: 'LABEL', label: $t({ defaultMessage: '指定标签' }) },
  { value: 'WE_COM', label: $t({ defaultMessage: '企微群用户' }) },
];

/** The levels or the labels of one crowd, by the names that all kinds have for them. */
type Members = Pick<Activity, 'member_levels'> & { member_labels?: LabelEntry[] | null };

const crowdGroup = (
  activity: GroupPurchase,
  crowd: Crowd,
  levels: readonly MallOption[] | undefined,
): FormGroup<GroupPurchase> => {
  const locked = hasBegun(activity);
  const type = activity[crowdField[crowd]];
  const members: Members = {
    member_levels: activity[`${crowd}member_levels`],
    member_labels: activity[`${crowd}member_labels`],
  };
  const row: Partial<Record<CrowdType, FormRow<Members>>> = {
    LEVEL: levelsRow(members, levels, locked, true),
    LABEL: labelsRow(members, locked),
  };
  return {
    title: titles()[crowd],
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '人群类型' }),
        locked,
        options: types(crowd),
        value: type ?? 'ALL',
        follow: (_, chosen) => ({ [crowdField[crowd]]: chosen }),
      },
      ...rowsWithin<GroupPurchase, Members>(members, [type && row[type]], (_, change) =>
        Object.fromEntries(Object.entries(change(members)).map(([field, value]) => [crowd + field, value])),
      ),
    ],
  };
};

/** Who may take part in a group purchase, who may open a group, and who may join one. */
function Crowds(screen: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityPart
      {...screen}
      groups={(activity) => [
        ...CROWDS.map((crowd) => crowdGroup(activity, crowd, levels.data)),
        { rows: [marksRow(activity, hasBegun(activity), false)] },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/crowds',
  component: Crowds,
  options: () => ({ title: $t({ defaultMessage: '活动人群' }) }),
});
