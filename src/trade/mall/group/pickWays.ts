import { $t } from '#/services/text/intl';
import { type Activity, hasBegun } from '#/trade/mall/activity/activity';
import type { Fields, HeldActivity } from '#/trade/mall/activity/activityFields';
import { shopFields } from '#/trade/mall/activity/commonFields';

/** How goods come to their buyers. */
export type PickWay = 'SELF_PICK' | 'DELIVERY' | 'EXPRESS';

export const pickWays = (): Record<PickWay, string> => ({
  SELF_PICK: $t({ defaultMessage: '门店自提' }),
  DELIVERY: $t({ defaultMessage: '同城配送' }),
  EXPRESS: $t({ defaultMessage: '快递到家' }),
});
export const waysText = (ways: readonly PickWay[] | null | undefined): string =>
  (ways ?? []).map((way) => pickWays()[way]).join($t({ defaultMessage: '、' }));

/** Some kinds have one way of delivery, others several. */
export interface Delivered extends Activity {
  pick_type?: PickWay;
  pick_types?: PickWay[];
}
export const waysOf = (
  { pick_type = 'SELF_PICK', pick_types = [] }: Delivered,
  multiple: boolean,
): readonly PickWay[] => (multiple ? pick_types : [pick_type]);

/** Whether the goods go in parcels, from any shop to everybody. */
export const isExpress = ({ pick_type, pick_types }: Delivered): boolean =>
  pick_type === 'EXPRESS' || !!pick_types?.includes('EXPRESS');

/** The ways that were chosen. Parcels keep the chosen shops, which apply again after a change to another way. */
export const withWays = <Draft extends Delivered>({
  branch_range_type,
  ...ways
}: Pick<Draft, 'pick_type' | 'pick_types' | 'branch_range_type'>) =>
  isExpress(ways) ? ways : { ...ways, branch_range_type };

/** Parcels are sent to all buyers, so the shops don't matter. A running activity keeps its stored shops. */
export const deliveredFields = ({ record, opened }: HeldActivity<Delivered>): Fields<Activity> => {
  const shops = shopFields(record, isExpress(record));
  const isToAll = isExpress(record) && !hasBegun(record);
  const own =
    isExpress(record) === isExpress(opened) ? {} : { isOpen: false, name: $t({ defaultMessage: '配送方式' }) };
  return {
    branch_range_type: {
      ...shops.branch_range_type,
      ...own,
      ...(isToAll && { sent: () => ({ branch_range_type: 'ALL' }) }),
    },
    branches: { ...shops.branches, ...own, ...(isToAll && { sent: () => ({ branch_ids: null }) }) },
  };
};

/** Returns the ways after a press on one. With `multiple` it is added or removed, otherwise it is the only one. */
export function withWay(chosen: readonly PickWay[], way: PickWay, multiple: boolean): PickWay[] {
  if (!multiple) return [way];
  return chosen.includes(way) ? chosen.filter((each) => each !== way) : [...chosen, way];
}
