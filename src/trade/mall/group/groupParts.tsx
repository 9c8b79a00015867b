import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { readwecomsuit } from '#/services/mall/mallSettings';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import { type PartParams, partRow } from '#/trade/mall/activity/editPart';
import { entryGroups } from '#/trade/mall/activity/entryGroups';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { numberRow } from '#/trade/mall/activity/rows';
import type { DiscountStep, GroupActivity, LevelDiscount } from '#/trade/mall/group/groupActivity';
import { groupTable, withRealLimits } from '#/trade/mall/group/groupFields';
import { LevelPrices } from '#/trade/mall/group/LevelPrices';

/** The screens for parts of group chains and quality groups. */

export type GroupParams = PartParams<GroupActivity>;
type Screen = ScreenProps<GroupParams>;
const part = () => ({ kind: groupTable, action: $t({ defaultMessage: '确定' }) });

/** The discount for the first order of new members, and the number of members who get it. */
export const FirstDiscount = (screen: Screen) => (
  <ActivityPart
    {...screen}
    {...part()}
    fields={[['new_member_discount_money', 'new_member_order_limit']]}
    check={({ new_member_order_limit }) =>
      new_member_order_limit === 0 ? $t({ defaultMessage: '优惠人数不能为0' }) : undefined
    }
  />
);

const MOST_STEPS = 10;

/** Each step needs a higher threshold and a larger discount than the one before. Names the last step without them. */
export function stepProblem(steps: readonly DiscountStep[] = []): string | undefined {
  const lastBelow = (field: keyof DiscountStep): number =>
    steps.findLastIndex((step, place) => place > 0 && step[field] <= steps[place - 1]![field]) + 1;
  const money = lastBelow('full_money');
  if (money) return $t({ defaultMessage: '阶梯等级{place}的条件金额必须高于低等级的金额' }, { place: money });
  const discount = lastBelow('discount_money');
  return discount
    ? $t({ defaultMessage: '阶梯等级{place}的优惠金额必须高于低等级的金额' }, { place: discount })
    : undefined;
}

/** Discounts for larger orders. */
export const FullDiscount = (screen: Screen) => (
  <ActivityPart
    {...screen}
    {...part()}
    fields={[['full_discount_params']]}
    draw={({ record, change, isLocked }) =>
      entryGroups<GroupActivity, DiscountStep>({
        entries: record.full_discount_params ?? [],
        title: (_, place) => $t({ defaultMessage: '阶梯{place}' }, { place: place + 1 }),
        rows: (step) => [
          numberRow('money', step, 'full_money', $t({ defaultMessage: '条件金额' })),
          numberRow('money', step, 'discount_money', $t({ defaultMessage: '优惠金额' })),
        ],
        put: (held, update) => ({ full_discount_params: update(held.full_discount_params ?? []) }),
        change,
        fresh: { full_money: 0, discount_money: 0 },
        most: MOST_STEPS,
        add: $t({ defaultMessage: '添加' }),
        remove: $t({ defaultMessage: '删除满减优惠' }),
        locked: isLocked('full_discount_params'),
      })
    }
    check={({ full_discount_params }) => stepProblem(full_discount_params)}
  />
);

/** Discounts by level of members. */
export const MemberDiscount = (screen: Screen) => (
  <LevelPrices<GroupActivity, LevelDiscount>
    {...screen}
    kind={groupTable}
    field="member_discount_params"
    fresh={({ value, label }) => ({ member_level: value, name: label })}
    nameOf={({ name }) => name}
    rows={(entry) => [
      numberRow('share', entry, 'discount', $t({ defaultMessage: '会员价 = 活动价X折扣 (如9折输入9)' }), {
        bounds: [1, 10],
      }),
    ]}
  />
);

/** The discount for members of a WeCom group. */
export function FriendPrice(screen: Screen) {
  const found = useLoad(async () => ({ hasSuite: !!(await readwecomsuit()) }));
  return (
    <Loaded from={found}>
      {({ hasSuite }) => (
        <ActivityPart
          {...screen}
          {...part()}
          fields={[
            {
              title: $t({ defaultMessage: '当群友价价格最低时引导加群展示群友价' }),
              fields: ['we_com_discount_param'],
            },
          ]}
          refuse={({ we_com_discount_param }) =>
            we_com_discount_param && !hasSuite
              ? $t({ defaultMessage: '检测到你未安装企业微信不支持启用该功能' })
              : undefined
          }
        />
      )}
    </Loaded>
  );
}

export type GroupLineParams = LineParams<GroupActivity>;

const limitProblem = (line: ActivityGoods, activity: GroupActivity): string | undefined => {
  const { max_amount_per_order: perOrder, max_amount_per_customer: perCustomer } = withRealLimits(line, activity);
  if (perOrder === 0) return $t({ defaultMessage: '商品单笔限购不能为0' });
  return perCustomer === 0 ? $t({ defaultMessage: '商品活动限购不能为0' }) : undefined;
};

/** One line of goods. */
export const GroupLineSettings = (screen: ScreenProps<GroupLineParams> & { isRemovable?: boolean }) => (
  <LineSettings {...screen} kind={groupTable} isRenamed check={limitProblem} />
);

const isSet = (text: string, is: unknown): string => (is ? text : $t({ defaultMessage: '未设置' }));

/** Rows that open the discounts. Each kind has its own screens for them, in this folder. */
export function discountLinks<Draft extends GroupActivity>(
  form: ActivityForm<Draft>,
  folder: 'zorvane/group-solitaire-v2' | 'zorvane/zorvane-hht',
) {
  const { new_member_discount_money, full_discount_params, member_discount_params, we_com_discount_param } =
    form.record;
  const row = (title: string, screen: 'first-discount' | 'full-discount' | 'member' | 'wecom-discount', text: string) =>
    partRow(form, title, `${folder}/${screen}` satisfies RouteName, { text });
  const less = $t({ defaultMessage: '减{money}元' }, { money: new_member_discount_money ?? 0 });
  const steps = $t({ defaultMessage: '{count}级' }, { count: full_discount_params?.length ?? 0 });
  const levels = $t({ defaultMessage: '{count}个等级' }, { count: member_discount_params?.length ?? 0 });
  return [
    row($t({ defaultMessage: '新人首单优惠' }), 'first-discount', isSet(less, new_member_discount_money)),
    row($t({ defaultMessage: '满减优惠' }), 'full-discount', isSet(steps, full_discount_params?.length)),
    row($t({ defaultMessage: '会员特权价' }), 'member', isSet(levels, member_discount_params?.length)),
    row(
      $t({ defaultMessage: '群友价' }),
      'wecom-discount',
      isSet($t({ defaultMessage: '已启用' }), we_com_discount_param),
    ),
  ];
}
