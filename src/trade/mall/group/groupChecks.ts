import { inform } from '#/components/overlay/ask';
import { readwecomsuit, systemSettingRead } from '#/services/mall/mallSettings';
import { $t } from '#/services/text/intl';
import type { Activity } from '#/trade/mall/activity/activity';
import {
  beforeStart,
  firstProblem,
  hasGoods,
  hasName,
  hasPayType,
  hasPoints,
  hasShops,
  stockProblem,
} from '#/trade/mall/activity/activityChecks';
import type { ActivityCheck } from '#/trade/mall/activity/activityKind';
import { type GroupActivity, isByDays } from '#/trade/mall/group/groupActivity';
import type { GroupChain } from '#/trade/mall/group/groupChain';
import { type Delivered, isExpress } from '#/trade/mall/group/pickWays';

/** What must be right about a group chain. Quality groups leave some of it out, and ask for more between. */

type Check<Draft extends GroupActivity = GroupActivity> = ActivityCheck<Draft>;

/** Parcels go to everybody, whichever shops were chosen before. */
const sellsInShops: Check = (edited, how) => (isExpress(edited.record) ? undefined : hasShops(edited, how));

const hasTime: Check = ({ record }) =>
  record.start_time && record.end_time ? undefined : $t({ defaultMessage: '请选择活动时间' });
const hasPickWay: Check = ({ record }) =>
  record.pick_types?.length ? undefined : $t({ defaultMessage: '请选择配送方式' });
export const hasTemplate = beforeStart<Delivered & { express_template_id?: number }>(({ record }) =>
  isExpress(record) && !record.express_template_id ? $t({ defaultMessage: '请选择快递模板' }) : undefined,
);

/** What can't wait until the shop has its goods. */
const fitsDays: Check<GroupChain> = ({ record }) => {
  if (!isByDays(record)) return undefined;
  if (record.enable_basic_inventory) return $t({ defaultMessage: '门店库存模式下，不能选门店确认收货后开始提货选项' });
  if (isExpress(record) || record.pick_types?.includes('DELIVERY'))
    return $t({ defaultMessage: '开启配送或快递，不能选择门店确认收货后截止提货天数选项' });
  return record.auto_call
    ? $t({ defaultMessage: '支付时间晚于提货开始时间自动呼叫，不能选门店确认收货后开始提货选项' })
    : undefined;
};

export const hasDays: Check = ({ record }) =>
  isByDays(record) && !record.after_distributed_days
    ? $t({ defaultMessage: '请输入门店确认收货后截止提货天数' })
    : undefined;
const hasPickStart: Check = ({ record }) =>
  isByDays(record) || record.promise_start ? undefined : $t({ defaultMessage: '请选择提货开始时间' });

const hasMoney: Check = ({ record }) => {
  if ((record.start_money ?? 0) < 0) return $t({ defaultMessage: '起售金额须大于0' });
  return (record.new_member_discount_money ?? 0) < 0 ? $t({ defaultMessage: '首单立减金额不能小于0' }) : undefined;
};

const hasBuyers: Check = ({ record }) => {
  const { group_following, member_labels, member_levels } = record;
  if (group_following === 'LABEL' && !member_labels?.length) return $t({ defaultMessage: '请选择客户标签' });
  return group_following === 'MEMBER' && !member_levels?.length ? $t({ defaultMessage: '请选择会员等级' }) : undefined;
};

/** The mall may not send reminders. The activity can be saved all the same. */
export const reminds: ActivityCheck<Activity & { push_start_remind_message?: boolean }> = async ({ record }) => {
  if (record.push_start_remind_message && !(await systemSettingRead())?.enable_promotion_start_remind)
    await inform($t({ defaultMessage: '请先联系总部开启服务推送参数再操作' }));
  return true;
};

const hasLadder: Check = ({ record: { full_discount_params: steps = [] } }) => {
  if (steps.some(({ full_money, discount_money }) => full_money < 0 || discount_money < 0))
    return $t({ defaultMessage: '满减优惠条件金额、优惠金额须大于0' });
  return steps.some((step, place) => {
    const before = steps[place - 1];
    return before && (step.full_money < before.full_money || step.discount_money < before.discount_money);
  })
    ? $t({ defaultMessage: '阶梯等级i.条件金额 > 阶梯等级i-1.条件金额并且阶梯等级i.优惠金额 > 阶梯等级i-1.优惠金额' })
    : undefined;
};

const showsOneWay: Check<GroupChain> = ({ record }) =>
  record.show_group && record.multi_image ? $t({ defaultMessage: '展示商品分组不允许使用多图模式' }) : undefined;

/** What is meant for groups of the enterprise WeChat needs one. */
const hasFriends: Check = async ({ record: { we_com_discount_param, group_following } }) => {
  const isForGroups = group_following === 'WE_COM_LIMIT';
  if (!we_com_discount_param && !isForGroups) return undefined;
  if (!(await readwecomsuit()))
    return we_com_discount_param
      ? $t({ defaultMessage: '检测到你未安装企业微信不支持启用群友价功能' })
      : $t({ defaultMessage: '检测到你未安装企业微信不支持跟团人群设置企微群用户功能' });
  return we_com_discount_param && isForGroups
    ? $t({ defaultMessage: '跟团人群为企微群用户时不允许开启群友价' })
    : undefined;
};

const hasLevelPrices: Check = ({ record }) =>
  record.member_discount_params?.some(({ discount }) => (discount ?? 1) <= 0 || (discount ?? 1) > 1)
    ? $t({ defaultMessage: '会员优惠折扣需在1到10之间' })
    : undefined;

const hasStock: Check = ({ record }) => firstProblem(record.products, stockProblem);

/** What both ask for, in the order of the form. */
export const saleChecks: readonly Check[] = [sellsInShops, hasGoods, hasTime, beforeStart(hasPickWay)];
export const termChecks: readonly Check[] = [
  hasPickStart,
  hasPayType,
  beforeStart(hasMoney),
  beforeStart(hasBuyers),
  reminds,
  beforeStart(hasLadder),
];
export const priceChecks: readonly Check[] = [
  beforeStart(hasFriends),
  hasPoints,
  beforeStart(hasLevelPrices),
  hasStock,
];

export const chainChecks: readonly Check<GroupChain>[] = [
  hasName,
  ...saleChecks,
  hasTemplate,
  fitsDays,
  hasDays,
  ...termChecks,
  showsOneWay,
  ...priceChecks,
];
