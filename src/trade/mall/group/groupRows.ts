import { type FormRow, picked } from '#/components/form/formRows';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { minuteOf } from '#/trade/mall/activity/activity';
import { labelsRow, levelsRow, marksRow } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import { type Following, type GroupActivity, pickUpText } from '#/trade/mall/group/groupActivity';

/** Rows of the editors of group buying. */

/** The template of the fees for parcels. */
export const templateRow = <Draft extends { express_template_id?: number; express_template_name?: string }>(
  { express_template_id: id, express_template_name: name }: Draft,
  templates: readonly MallOption[] | undefined,
  locked: boolean,
): FormRow<Draft> => {
  const label = name ?? templates?.find(({ value }) => value === id)?.label;
  return {
    type: 'choice',
    title: $t({ defaultMessage: '运费模板' }),
    required: true,
    locked,
    text: id ? (label ?? String(id)) : undefined,
    open: () =>
      picked(
        pickOptions<number>({
          title: $t({ defaultMessage: '运费模板' }),
          value: id ? [{ value: id, label: label ?? '' }] : [],
          multiple: false,
          fetch: getExpressTemplate,
        }),
        (_, [chosen]) =>
          (chosen ? { express_template_id: chosen.value, express_template_name: chosen.label } : {}) as Partial<Draft>,
      ),
  };
};

/** When the goods are fetched. */
export const pickUpRow = <Draft extends GroupActivity>(
  record: Draft,
  route: 'zorvane/group-solitaire-v2/pick-date-setting' | 'zorvane/zorvane-hht/pick-date-setting',
): FormRow<Draft> => ({
  type: 'link',
  title: $t({ defaultMessage: '提货时间' }),
  required: true,
  text: pickUpText(record),
  readable: true,
  open: (isEditable) =>
    editPart(route, record, {
      readOnly: !isEditable,
      more: {
        defaultFetchStartTime: minuteOf(record.start_time),
        defaultFetchEndTime: minuteOf(record.end_time),
      },
    }),
});

interface Screens {
  first: 'zorvane/group-solitaire-v2/first-discount' | 'zorvane/zorvane-hht/first-discount';
  full: 'zorvane/group-solitaire-v2/full-discount' | 'zorvane/zorvane-hht/full-discount';
  member: 'zorvane/group-solitaire-v2/member' | 'zorvane/zorvane-hht/member';
  friends: 'zorvane/group-solitaire-v2/wecom-discount' | 'zorvane/zorvane-hht/wecom-discount';
}

const isSet = (text: string, is: unknown): string => (is ? text : $t({ defaultMessage: '未设置' }));

/** What buyers pay less than the prices of the activity. Each has a screen of its own. */
export function discountRows<Draft extends GroupActivity>(
  record: Draft,
  screens: Screens,
  memberList?: readonly MallOption[],
): FormRow<Draft>[] {
  const { new_member_discount_money, full_discount_params = [], member_discount_params = [] } = record;
  const row = (title: string, route: Screens[keyof Screens], text: string): FormRow<Draft> => ({
    type: 'link',
    title,
    text,
    readable: true,
    open: (isEditable) => editPart(route, record, { readOnly: !isEditable, as: 'item', more: { memberList } }),
  });
  const steps = $t({ defaultMessage: '{count}级' }, { count: full_discount_params.length });
  const levels = $t({ defaultMessage: '{count}个等级' }, { count: member_discount_params.length });
  const less = $t({ defaultMessage: '减{money}元' }, { money: new_member_discount_money ?? 0 });
  return [
    row($t({ defaultMessage: '新人首单优惠' }), screens.first, isSet(less, new_member_discount_money)),
    row($t({ defaultMessage: '满减优惠' }), screens.full, isSet(steps, full_discount_params.length)),
    row($t({ defaultMessage: '会员特权价' }), screens.member, isSet(levels, member_discount_params.length)),
    row(
      $t({ defaultMessage: '群友价' }),
      screens.friends,
      isSet($t({ defaultMessage: '已启用' }), record.we_com_discount_param),
    ),
  ];
}

/** Who may take part, and the label that they get. */
export const buyerRows = <Draft extends GroupActivity>(
  record: Draft,
  levels: readonly MallOption[] | undefined,
  locked: boolean,
): FormRow<Draft>[] => [
  {
    type: 'options',
    title: $t({ defaultMessage: '跟团人群' }),
    locked,
    options: [
      { value: 'ALL', label: $t({ defaultMessage: '所有客户' }) },
      { value: 'LABEL', label: $t({ defaultMessage: '指定标签' }) },
      { value: 'MEMBER', label: $t({ defaultMessage: '指定会员等级' }) },
      { value: 'WE_COM_LIMIT', label: $t({ defaultMessage: '企微群用户' }) },
    ],
    value: record.group_following ?? 'ALL',
    follow: (_, following) => ({ group_following: following as Following }) as Partial<Draft>,
  },
  ...(record.group_following === 'LABEL' ? [labelsRow(record, locked)] : []),
  ...(record.group_following === 'MEMBER' ? [levelsRow(record, levels, locked, true)] : []),
  marksRow(record, locked, false),
  {
    type: 'switch',
    title: $t({ defaultMessage: '开始提醒' }),
    locked,
    value: !!record.push_start_remind_message,
    follow: (_, isOn) => ({ push_start_remind_message: isOn }) as Partial<Draft>,
  },
];

const stars = (): MallOption[] => [
  { value: 5, label: $t({ defaultMessage: '五星评价' }) },
  { value: 4, label: $t({ defaultMessage: '四星评价' }) },
  { value: 3, label: $t({ defaultMessage: '三星评价' }) },
  { value: 2, label: $t({ defaultMessage: '二星评价' }) },
  { value: 1, label: $t({ defaultMessage: '一星评价' }) },
];

/** What others see of those who take part. */
const SHOWN = {
  '1': { dis_show_wechat_name: false, dis_show_avatar: false },
  '2': { dis_show_wechat_name: true, dis_show_avatar: false },
  '3': { dis_show_wechat_name: true, dis_show_avatar: true },
} as const;
const shownOf = ({ dis_show_wechat_name, dis_show_avatar }: GroupActivity): keyof typeof SHOWN =>
  dis_show_wechat_name ? (dis_show_avatar ? '3' : '2') : '1';

/** What buyers see of each other. */
export const displayRows = <Draft extends GroupActivity>(
  record: Draft,
  locked: boolean,
  areStarsLocked: boolean,
): FormRow<Draft>[] => {
  const shown = stars().filter(({ value }) => record.show_star_levels?.includes(value));
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '跟团人展示' }),
      locked,
      options: [
        { value: '1', label: $t({ defaultMessage: '不展示' }) },
        { value: '2', label: $t({ defaultMessage: '展示昵称' }) },
        { value: '3', label: $t({ defaultMessage: '展示昵称和头像' }) },
      ],
      value: shownOf(record),
      follow: (_, type) => SHOWN[type as keyof typeof SHOWN] as Partial<Draft>,
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '展示评价' }),
      locked: areStarsLocked,
      text: shown.map(({ label }) => label).join(','),
      open: () =>
        picked(
          pickOptions<number>({ title: $t({ defaultMessage: '展示评价' }), value: shown, fetch: async () => stars() }),
          (_, chosen) => ({ show_star_levels: chosen.map(({ value }) => value) }) as Partial<Draft>,
        ),
    },
  ];
};
