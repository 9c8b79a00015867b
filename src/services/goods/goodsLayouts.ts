import { type GoodsField, type GoodsListKey, goodsFields } from '#/services/goods/goodsFields';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import type { FieldLayout } from '#/services/session/preferences';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';

/** The goods lists that head office can lay out for all users. Each sign-in loads new layouts. */
export const PUBLISHED_LISTS: readonly GoodsListKey[] = [
  'replenishment',
  'goodsFiles',
  'adjustPrice',
  'purchaseOrder',
  'receiveOrder',
  'supplierDelivery',
];

/** The key under which head office stores a list's layout. */
export const layoutKey = (list: GoodsListKey): string => `preferences/goodsLayout/${list}`;

/** The chosen fields in their order, each with its days or hour if it has any. */
type ChosenFields = ReadonlyMap<GoodsField, number | null>;

/** Older layouts hold bare field names. */
export const readLayout = (layout: FieldLayout = []): ChosenFields =>
  new Map(
    layout.map((entry) => {
      const [field, span = null] = typeof entry === 'string' ? [entry] : entry;
      return [field as GoodsField, span];
    }),
  );

/** Adds the field at the end, or changes it at its place. An undefined span removes the field. */
export function withField(chosen: ChosenFields, field: GoodsField, span: number | null | undefined): ChosenFields {
  const next = new Map(chosen);
  if (span === undefined) next.delete(field);
  else next.set(field, span);
  return next;
}

/** Returns how many fields fit under a product name. */
export function mostFields(list: GoodsListKey, { userType }: Pick<User, 'userType'>): number {
  if (list === 'replenishment') return Number.POSITIVE_INFINITY;
  if (userType === WHOLESALE_USER) return 4;
  return list === 'inventoryQuery' ? 2 : 3;
}

const isExtension = (field: string): field is 'itemExtend1Name' => /^itemExtend[1-6]Name$/.test(field);

/** Returns the label of a field in the settings. An extension also shows the name from the account set. */
export function fieldLabel(field: GoodsField, setting: Setting): string {
  const label = goodsFields()[field] ?? '';
  return isExtension(field)
    ? $t({ defaultMessage: '{label}：{value}' }, { label, value: setting[field] ?? '' })
    : label;
}
