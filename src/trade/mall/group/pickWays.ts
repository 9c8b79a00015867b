import { $t } from '#/services/text/intl';

/** How goods come to their buyers. */
export type PickWay = 'SELF_PICK' | 'DELIVERY' | 'EXPRESS';

export const pickWays = (): Record<PickWay, string> => ({
  SELF_PICK: $t({ defaultMessage: '门店自提' }),
  DELIVERY: $t({ defaultMessage: '同城配送' }),
  EXPRESS: $t({ defaultMessage: '快递到家' }),
});
export const waysText = (ways: readonly PickWay[] | null | undefined): string =>
  (ways ?? []).map((way) => pickWays()[way]).join('、');

/** Some kinds name one way, others several. */
export const waysOf = (
  { pick_type = 'SELF_PICK', pick_types = [] }: { pick_type?: PickWay; pick_types?: PickWay[] },
  multiple: boolean,
): readonly PickWay[] => (multiple ? pick_types : [pick_type]);

/** A press on a way: it is added at the end or taken out, or is the only one. Parcels go with nothing else. */
export function withWay(chosen: readonly PickWay[], way: PickWay, multiple: boolean): PickWay[] {
  if (!multiple) return [way];
  return chosen.includes(way) ? chosen.filter((each) => each !== way) : [...chosen, way];
}
