import { type FormRow, rowsWithin } from '#/components/form/formRows';
import { inform } from '#/components/overlay/ask';
import { readwecomsuit, systemSettingRead } from '#/services/mall/mallSettings';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type ActivityGoods, asOption, isRunning } from '#/trade/mall/activity/activity';
import type { ActivityField, Fields, HeldActivity, LineRules, Table } from '#/trade/mall/activity/activityFields';
import {
  buyerFields,
  couponField,
  marksField,
  payFields,
  periodFields,
  productsField,
} from '#/trade/mall/activity/commonFields';
import {
  orderedFields,
  priceField,
  renamedFields,
  shownSalesFields,
  stockField,
} from '#/trade/mall/activity/lineFields';
import { chosenRow, numberRow, numberRows, switchRows } from '#/trade/mall/activity/rows';
import { discountSent, type FriendDiscount, type GroupActivity } from '#/trade/mall/group/groupActivity';
import { type Delivered, deliveredFields, isExpress, waysText } from '#/trade/mall/group/pickWays';
import { modeOf, movePickUp, windowProblem } from '#/trade/mall/group/pickWindow';
import { addressOf } from '#/trade/mall/media/uploads';
import { storedPoster } from '#/trade/mall/poster/poster';

/** Fields of group chains and quality groups. */

/** Lines as they are sent, once their pictures are stored. */
export const linesSent = <Line extends ActivityGoods>(lines: readonly Line[] = []) =>
  lines.map((line) => ({ ...line, show_images: line.show_images?.map(addressOf) }));

interface Templated extends Delivered {
  express_template_id?: number;
  express_template_name?: string;
}
/** The template of the fees for parcels. */
export const templateField = ({ record, names }: HeldActivity<Templated>): ActivityField<Templated> => {
  const { express_template_id: id, express_template_name: name } = record;
  const label = name ?? names?.templates?.find(({ value }) => value === id)?.label ?? String(id);
  return {
    ...chosenRow<Templated>(
      {
        title: $t({ defaultMessage: '运费模板' }),
        required: true,
        value: id ? [{ value: id, label }] : [],
        multiple: false,
        fetch: getExpressTemplate,
      },
      ([chosen]) => (chosen ? { express_template_id: chosen.value, express_template_name: chosen.label } : {}),
    ),
    check: () => isExpress(record) && !id && $t({ defaultMessage: '请选择快递模板' }),
  };
};

interface Reminding {
  push_start_remind_message?: boolean;
}
/** Saves the activity also when the mall can't send reminders. */
export const reminderField = ({ push_start_remind_message: reminds }: Reminding): ActivityField<Reminding> => ({
  type: 'switch',
  title: $t({ defaultMessage: '开始提醒' }),
  field: 'push_start_remind_message',
  check: async () => {
    if (reminds && !(await systemSettingRead())?.enable_promotion_start_remind)
      await inform($t({ defaultMessage: '请先联系总部开启服务推送参数再操作' }));
    return undefined;
  },
});

interface Words {
  title: string;
  /** The names of the two ways to lower a price, with the titles of their fields. */
  rate: [way: string, field: string];
  money: [way: string, field: string];
}
/** A discount by a share of the price, or by a sum. Both values are kept when the kind changes. */
export const discountRows = <Discount extends FriendDiscount>(
  discount: Discount,
  { title, rate, money }: Words,
): FormRow<Discount>[] => [
  {
    type: 'options',
    title,
    options: optionsOf({ discount_rate: rate[0], discount_money: money[0] }),
    value: discount.discount_type ?? 'discount_rate',
    follow: (_, type) => ({ discount_type: type }) as Partial<Discount>,
  },
  discount.discount_type === 'discount_money'
    ? numberRow('money', discount, 'discount_money', money[1])
    : numberRow('share', discount, 'discount_rate', rate[1], { bounds: [1, 10] }),
];

/** The discount for members of a WeCom group. */
const friendRows = ({ we_com_discount_param: price }: GroupActivity): FormRow<GroupActivity>[] => [
  {
    type: 'switch',
    title: $t({ defaultMessage: '启用群友价' }),
    value: !!price,
    follow: ({ we_com_discount_param: held, former_we_com_discount: former }, isOn) => ({
      we_com_discount_param: isOn ? (former ?? { discount_type: 'discount_rate' }) : null,
      former_we_com_discount: isOn ? undefined : held,
    }),
  },
  ...rowsWithin<GroupActivity, FriendDiscount>(
    price ?? {},
    price
      ? discountRows(price, {
          title: $t({ defaultMessage: '群友价折扣（活动价基础）' }),
          rate: [$t({ defaultMessage: '活动价折扣' }), $t({ defaultMessage: '活动价折扣设置（如9折输入9）' })],
          money: [$t({ defaultMessage: '活动价减价' }), $t({ defaultMessage: '活动价基础减价设置' })],
        })
      : [],
    (held, change) => ({ we_com_discount_param: { ...held.we_com_discount_param, ...change(price ?? {}) } }),
  ),
];

/** Discounts on the prices of the activity. */
const discountFields = (record: GroupActivity): Fields<GroupActivity> => {
  const { full_discount_params: steps = [], member_discount_params: levels, we_com_discount_param: friends } = record;
  const isForGroups = record.group_following === 'WE_COM_LIMIT';
  return {
    ...numberRows('money', record, { new_member_discount_money: $t({ defaultMessage: '首单立减' }) }),
    ...numberRows(
      'choice',
      record,
      { new_member_order_limit: $t({ defaultMessage: '首单优惠人数' }) },
      { placeholder: $t({ defaultMessage: '请输入首单优惠人数，不填代表无限制' }) },
    ),
    full_discount_params: {
      name: $t({ defaultMessage: '满减优惠' }),
      check: () =>
        steps.some(({ full_money, discount_money }, place) => {
          const before = steps[place - 1] ?? { full_money: 0, discount_money: 0 };
          return full_money < before.full_money || discount_money < before.discount_money;
        }) &&
        $t({
          defaultMessage: '阶梯等级i.条件金额 > 阶梯等级i-1.条件金额并且阶梯等级i.优惠金额 > 阶梯等级i-1.优惠金额',
        }),
    },
    we_com_discount_param: {
      name: $t({ defaultMessage: '群友价' }),
      rows: friendRows(record),
      // Limits and discounts for WeCom groups need a connected WeCom account.
      check: async () => {
        if (!friends && !isForGroups) return undefined;
        if (!(await readwecomsuit()))
          return friends
            ? $t({ defaultMessage: '检测到你未安装企业微信不支持启用群友价功能' })
            : $t({ defaultMessage: '检测到你未安装企业微信不支持跟团人群设置企微群用户功能' });
        return friends && isForGroups && $t({ defaultMessage: '跟团人群为企微群用户时不允许开启群友价' });
      },
      sent: () => ({ we_com_discount_param: friends ? discountSent(friends) : null }),
    },
    former_we_com_discount: { sent: () => ({}) },
    member_discount_params: {
      name: $t({ defaultMessage: '会员特权价' }),
      check: () =>
        levels?.some(({ discount }) => (discount ?? 1) <= 0 || (discount ?? 1) > 1) &&
        $t({ defaultMessage: '会员优惠折扣需在1到10之间' }),
      sent: () => ({ member_discount_params: levels?.map((each) => ({ ...each, discount: each.discount ?? 1 })) }),
    },
  };
};

/** Who may take part, and the label that they get. */
export const WHO = [
  ...(['group_following', 'member_labels', 'member_levels', 'marked_member_labels'] as const),
  'push_start_remind_message',
] as const;
const whoFields = (held: HeldActivity<GroupActivity>): Fields<GroupActivity> => ({
  ...buyerFields<GroupActivity>(held, {
    title: $t({ defaultMessage: '跟团人群' }),
    field: 'group_following',
    names: {
      ALL: $t({ defaultMessage: '所有客户' }),
      LABEL: $t({ defaultMessage: '指定标签' }),
      MEMBER: $t({ defaultMessage: '指定会员等级' }),
      WE_COM_LIMIT: $t({ defaultMessage: '企微群用户' }),
    },
    level: 'MEMBER',
    none: { levels: [], labels: [] },
  }),
  we_com_limit: { sent: () => ({ we_com_limit: held.record.group_following === 'WE_COM_LIMIT' }) },
  marked_member_labels: marksField(held.record, false),
  push_start_remind_message: reminderField(held.record),
});

const stars = () =>
  [
    $t({ defaultMessage: '五星评价' }),
    $t({ defaultMessage: '四星评价' }),
    $t({ defaultMessage: '三星评价' }),
    $t({ defaultMessage: '二星评价' }),
    $t({ defaultMessage: '一星评价' }),
  ].map((label, place) => ({ value: 5 - place, label }));

/** What buyers see of each other, by the value of the choice. */
const SHOWN = {
  '1': { dis_show_wechat_name: false, dis_show_avatar: false },
  '2': { dis_show_wechat_name: true, dis_show_avatar: false },
  '3': { dis_show_wechat_name: true, dis_show_avatar: true },
} as const;

/** What buyers see of each other. */
const displayFields = (record: GroupActivity): Fields<GroupActivity> => {
  const { dis_show_wechat_name: showsName, dis_show_avatar: showsFace } = record;
  return {
    dis_show_wechat_name: {
      type: 'options',
      title: $t({ defaultMessage: '跟团人展示' }),
      options: optionsOf({
        '1': $t({ defaultMessage: '不展示' }),
        '2': $t({ defaultMessage: '展示昵称' }),
        '3': $t({ defaultMessage: '展示昵称和头像' }),
      }),
      value: showsName ? (showsFace ? '3' : '2') : '1',
      follow: (_, type) => SHOWN[type as keyof typeof SHOWN],
      sent: () => ({ dis_show_wechat_name: !!showsName, dis_show_avatar: !!showsFace }),
    },
    show_star_levels: chosenRow<GroupActivity>(
      {
        title: $t({ defaultMessage: '展示评价' }),
        value: stars().filter(({ value }) => record.show_star_levels?.includes(value)),
        fetch: async () => stars(),
      },
      (chosen) => ({ show_star_levels: chosen.map(({ value }) => value) }),
    ),
  };
};

/** Returns the fault of the pick-up time. */
export const pickUpProblem = (record: GroupActivity): string | false => {
  if (modeOf(record) === 'dates')
    return record.promise_start ? windowProblem(record) : $t({ defaultMessage: '请选择提货开始时间' });
  return !record.after_distributed_days && $t({ defaultMessage: '请输入门店确认收货后截止提货天数' });
};

/** Shops, goods and period, and whether riders are called. */
export const saleFields = (held: HeldActivity<GroupActivity>): Fields<GroupActivity> => {
  const { record } = held;
  const { branches, ...shops } = deliveredFields(held);
  const named = isRunning(record) ? {} : { branches: record.branches?.map(asOption) };
  return {
    ...shops,
    branches: { ...branches, sent: () => ({ ...branches?.sent?.(), ...named }) },
    products: { ...productsField(record), sent: () => ({ products: linesSent(record.products) }) },
    ...periodFields<GroupActivity>(record, { missing: $t({ defaultMessage: '请选择活动时间' }), moved: movePickUp }),
    ...switchRows({ auto_call: $t({ defaultMessage: '自动呼叫配送' }) }),
  };
};

/** How goods come to their buyers. */
export const waysField = (
  { pick_types = [] }: GroupActivity,
  open: Extract<FormRow<GroupActivity>, { type: 'choice' }>['open'],
): ActivityField<GroupActivity> => ({
  type: 'choice',
  title: $t({ defaultMessage: '配送方式' }),
  required: true,
  text: waysText(pick_types),
  open,
  check: () => !pick_types.length && $t({ defaultMessage: '请选择配送方式' }),
});

/** Payment, buyers and discounts, and what buyers see. */
export const termFields = (held: HeldActivity<GroupActivity>): Fields<GroupActivity> => {
  const { record } = held;
  return {
    ...payFields(record),
    ...numberRows('money', record, { start_money: $t({ defaultMessage: '起售金额' }) }),
    coupon_disable: couponField(record),
    ...whoFields(held),
    ...discountFields(record),
    ...displayFields(record),
    image: { isOpen: true, picture: { title: $t({ defaultMessage: '活动图片' }) } },
    poster: { isOpen: true, sent: () => ({ poster: storedPoster(record.poster ?? []) }) },
  };
};

const LIMITS = ['max_amount_per_order', 'max_amount_per_customer'] as const;
/** Leaves out limits that were stored as 0, which means none. A typed 0 stays, and is refused. */
export function withRealLimits(line: ActivityGoods, { products }: GroupActivity): ActivityGoods {
  const stored = products?.find(({ variant_id }) => variant_id === line.variant_id);
  const none = LIMITS.filter((limit) => line[limit] === 0 && stored?.[limit] === 0);
  return { ...line, ...Object.fromEntries(none.map((limit) => [limit, undefined])) };
}

export const groupGoods: LineRules<GroupActivity, ActivityGoods> = {
  fields: (line, { record }) => ({
    ...renamedFields(),
    price: priceField(line, $t({ defaultMessage: '活动价格' })),
    max_amount: stockField(line, record),
    ...numberRows(
      'choice',
      withRealLimits(line, record),
      {
        max_amount_per_order: $t({ defaultMessage: '单笔限购' }),
        max_amount_per_customer: $t({ defaultMessage: '活动限购' }),
      },
      { placeholder: $t({ defaultMessage: '不填代表不限购' }) },
    ),
    ...orderedFields(line),
    ...shownSalesFields(line),
    ...switchRows({ show_time: $t({ defaultMessage: '商品倒计时' }) }),
  }),
};

/** The fields for the screens that both kinds share. */
export const groupTable: Table<GroupActivity> = { fields: termFields, goods: { products: groupGoods } };
