import { type FormRow, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { couponRow, levelsRow, nameRow, periodRow, shopRows } from '#/trade/mall/activity/activityRows';
import { type AccessoryGoods, type BundlingSale, bundlingSale } from '#/trade/mall/activity/bundlingSale';
import { lineFormsTab } from '#/trade/mall/activity/lineForms';
import { priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import { payRows } from '#/trade/mall/activity/payRows';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

const pickTypes = (): MallOption<string>[] => [
  { value: 'SELF_PICK', label: $t({ defaultMessage: '到店自提' }) },
  { value: 'DELIVERY', label: $t({ defaultMessage: '同城配送' }) },
  { value: 'EXPRESS', label: $t({ defaultMessage: '快递发货' }) },
];
const optionsOf = (codes: readonly string[] = []): MallOption<string>[] =>
  codes.map((value) => pickTypes().find((type) => type.value === value) ?? { value, label: value });
const namesOf = (options: readonly MallOption<string>[]): string => options.map(({ label }) => label).join(',');

const mainRows = (line: ActivityGoods, sale: BundlingSale): FormRow<ActivityGoods>[] => [
  priceRow($t({ defaultMessage: '套餐价' })),
  stockRow(line, sale),
  shownSalesRow(),
];

const accessoryRows = (line: AccessoryGoods, sale: BundlingSale, locked: boolean): FormRow<AccessoryGoods>[] => {
  const [price, ...others] = mainRows(line, sale);
  return [
    price!,
    {
      type: 'number',
      title: $t({ defaultMessage: '单笔限购' }),
      locked,
      precision: 0,
      bounds: [line.fixed_amount || 1],
      value: line.max_amount_per_order ?? 1,
      follow: (_, typed) => ({ max_amount_per_order: typed }),
    },
    ...others,
    {
      type: 'number',
      title: $t({ defaultMessage: '固定加购数量' }),
      field: 'fixed_amount',
      precision: 0,
      emptyAs: null,
    },
  ];
};

const limit = (
  title: string,
  field: 'sub_variant_lower_limit' | 'sub_variant_upper_limit' | 'max_amount_per_customer',
  locked: boolean,
  required = false,
): FormRow<BundlingSale> => ({
  type: 'number',
  title,
  required,
  placeholder: required ? undefined : $t({ defaultMessage: '不填代表不限购' }),
  field,
  precision: 0,
  emptyAs: null,
  locked,
});

/** How bundles are paid, fetched and limited. */
const termRows = ({ record, hasBegun: locked }: ActivityForm<BundlingSale>): FormRow<BundlingSale>[] => [
  ...payRows(record, locked, 0),
  {
    type: 'choice',
    title: $t({ defaultMessage: '配送方式' }),
    required: true,
    locked,
    text: namesOf(optionsOf(record.pick_types)),
    open: () =>
      picked(
        pickOptions<string>({
          title: $t({ defaultMessage: '选择配送方式' }),
          value: optionsOf(record.pick_types),
          fetch: async () => pickTypes(),
        }),
        (_, chosen) => ({ pick_types: chosen.map(({ value }) => value) }),
      ),
  },
  limit($t({ defaultMessage: '搭配商品起购量' }), 'sub_variant_lower_limit', locked, true),
  limit($t({ defaultMessage: '搭配商品限购量' }), 'sub_variant_upper_limit', locked),
  limit($t({ defaultMessage: '每人限购数量' }), 'max_amount_per_customer', locked),
  couponRow(record, locked),
];

function BundlingSaleEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      navigation={navigation}
      kind={bundlingSale}
      id={route.params?.id}
      tabs={(form) => {
        const { record, range, hasBegun: locked } = form;
        return [
          {
            title: $t({ defaultMessage: '基本信息' }),
            groups: [
              { rows: [nameRow(record), periodRow(record), ...shopRows(record, range)] },
              { rows: [levelsRow(record, levels.data, locked)] },
            ],
          },
          lineFormsTab(form, {
            title: $t({ defaultMessage: '主商品' }),
            field: 'products',
            rows: (line) => mainRows(line, record),
            remembers: true,
            mayRemove: !locked,
          }),
          lineFormsTab<BundlingSale, AccessoryGoods>(form, {
            title: $t({ defaultMessage: '搭配商品' }),
            field: 'accessory_products',
            rows: (line) => accessoryRows(line, record, locked),
            fresh: (line) => ({ ...line, max_amount_per_order: 1 }),
            remembers: true,
            mayRemove: !locked,
          }),
          { title: $t({ defaultMessage: '优惠设置' }), groups: [{ rows: termRows(form) }], saves: true },
        ];
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-bundlingsale-promotion/detail',
  component: BundlingSaleEditor,
  options: () => ({ title: $t({ defaultMessage: '商品套餐明细' }) }),
});
