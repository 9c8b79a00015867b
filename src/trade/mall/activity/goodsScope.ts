import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type ActivityGoods, asNamed, asOption, type Named } from '#/trade/mall/activity/activity';
import type { ActivityBody } from '#/trade/mall/activity/activityCalls';
import type { ActivityField } from '#/trade/mall/activity/activityFields';
import { firstNames } from '#/trade/mall/activity/activityTexts';
import { chosenRow } from '#/trade/mall/activity/rows';
import { groupOptions } from '#/trade/mall/goods/productGroups';
import { getProductGroups } from '#/trade/mall/goods/zorvaneProductService';

/** Returns the records of these ids, and `unknown` ones for ids that the mall no longer describes. */
const describedBy = <Entry>(
  ids: readonly number[] | null | undefined,
  find: (id: number) => Entry | undefined,
  unknown: (id: number) => Entry,
): Entry[] => (ids ?? []).map((id) => find(id) ?? unknown(id));

/** The goods of an activity. Included and excluded goods are two lists. */
export interface GoodsScope {
  type: 'ALL' | 'SPECIFIED' | 'GROUP';
  included: readonly ActivityGoods[];
  excepted: readonly ActivityGoods[];
  groups: readonly Named[];
}
export interface Scoped {
  scope: GoodsScope;
  /** Some kinds store the type of the scope here, too. */
  product_type?: GoodsScope['type'];
}

/** The scope as the mall stores it: ids, with the lines and groups beside them. */
export interface StoredScope {
  variant_ids?: number[];
  except_variant_ids?: number[];
  group_ids?: number[];
  products?: ActivityGoods[];
  groups?: Named[] | null;
}

/** Groups under the names by which they are chosen, such as "水果-苹果". */
export const withParents = (stored: readonly (Named & { parent_id?: number | null })[] | null = []): Named[] =>
  (stored ?? []).map(({ id, name, parent_id }) => {
    const parent = stored?.find((each) => each.id === parent_id);
    return { id, name: parent ? `${parent.name}-${name}` : name };
  });

export const wholeRange: GoodsScope = { type: 'ALL', included: [], excepted: [], groups: [] };

/** Opens a stored scope. `first` decides which list applies where an activity has both. */
export function openScope(
  { variant_ids, except_variant_ids, group_ids, products = [], groups }: StoredScope,
  first: 'SPECIFIED' | 'ALL' = 'SPECIFIED',
): GoodsScope {
  const lines = (ids?: number[] | null) =>
    describedBy<ActivityGoods>(
      ids,
      (id) => products.find(({ variant_id }) => variant_id === id),
      (id) => ({
        product_id: 0,
        variant_id: id,
        product_name: $t({ defaultMessage: '商品{id}' }, { id: String(id) }),
      }),
    );
  const isSpecified = !!variant_ids?.length && (first === 'SPECIFIED' || !except_variant_ids?.length);
  const type = group_ids?.length ? 'GROUP' : isSpecified ? 'SPECIFIED' : 'ALL';
  return {
    type,
    included: lines(variant_ids),
    // With all goods in the scope, the lines are the excluded ones.
    excepted: except_variant_ids?.length || type !== 'ALL' ? lines(except_variant_ids) : products,
    groups: describedBy(
      group_ids,
      (id) => groups?.find((group) => group.id === id),
      (id) => ({ id, name: $t({ defaultMessage: '分组{id}' }, { id: String(id) }) }),
    ),
  };
}

const variantIds = (lines: readonly ActivityGoods[]): number[] => lines.map(({ variant_id }) => variant_id);

/** Sends only one of the three lists. */
export const scopeBody = ({ type, included, excepted, groups }: GoodsScope): ActivityBody => ({
  except_variant_ids: type === 'ALL' ? variantIds(excepted) : undefined,
  variant_ids: type === 'SPECIFIED' ? variantIds(included) : undefined,
  group_ids: type === 'GROUP' ? groups.map(({ id }) => id) : undefined,
});

/** The list that applies to the scope. */
export const scopeLines = ({ type, included, excepted }: GoodsScope): readonly ActivityGoods[] =>
  type === 'ALL' ? excepted : included;
export const withLines = (scope: GoodsScope, lines: readonly ActivityGoods[]): GoodsScope => ({
  ...scope,
  [scope.type === 'ALL' ? 'excepted' : 'included']: lines,
});

export const scopeFact = ({ scope: { type, included, excepted, groups } }: Scoped): Fact => {
  const all = $t({ defaultMessage: '全部商品' });
  const texts = {
    ALL: excepted.length ? $t({ defaultMessage: '{all}，除了{count}种' }, { all, count: excepted.length }) : all,
    SPECIFIED: $t({ defaultMessage: '{count}种' }, { count: included.length }),
    GROUP: firstNames(groups),
  };
  return [$t({ defaultMessage: '商品：' }), texts[type]];
};

export function scopeField(
  { scope }: Scoped,
  withoutGoods = $t({ defaultMessage: '请选择商品' }),
): ActivityField<Scoped> {
  const { type, included, groups } = scope;
  return {
    isOpen: true,
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '商品范围' }),
        required: true,
        options: optionsOf({
          ALL: $t({ defaultMessage: '全部商品' }),
          SPECIFIED: $t({ defaultMessage: '指定商品' }),
          GROUP: $t({ defaultMessage: '商品分组' }),
        }),
        value: type,
        follow: (held, chosen) => ({ scope: { ...held.scope, type: chosen as GoodsScope['type'] } }),
      },
      chosenRow<Scoped>(
        {
          title: $t({ defaultMessage: '商品分组' }),
          required: true,
          visible: type === 'GROUP',
          value: groups.map(asOption),
          asks: $t({ defaultMessage: '选择分组' }),
          fetch: async () => groupOptions(await getProductGroups()),
        },
        (chosen) => ({ scope: { ...scope, groups: chosen.map(asNamed) } }),
      ),
    ],
    check: () => {
      if (type === 'SPECIFIED' && !included.length) return withoutGoods;
      return type === 'GROUP' && !groups.length && $t({ defaultMessage: '请选择商品分组' });
    },
    sent: () => scopeBody(scope),
  };
}
