import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { isWeight } from '#/services/goods/units';
import type { Preferences } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';
import type { ItemSpec, ProductEditorValues, SpecScene } from '#/trade/goods/company/companyGoods';
import { pickProductUnit } from '#/trade/goods/company/companyPickers';
import { offTheTills, withTillUnit } from '#/trade/goods/company/mainSpec';
import { regularPriceRows } from '#/trade/goods/company/priceRows';
import { mayPrice } from '#/trade/goods/company/productContext';
import { type GoodsLine, sceneNames } from '#/trade/goods/company/productKinds';
import { disabledSpecRate, isSoldIn, specInUnit, withRates } from '#/trade/goods/company/specPrices';

interface SpecContext {
  /** The goods that the spec belongs to. */
  item: ProductEditorValues;
  line: GoodsLine;
  preferences: Preferences;
  itemApplication?: boolean;
  onBarcode: (code: string) => void;
}

type Row = FormRow<ItemSpec>;
type Group = FormGroup<ItemSpec>;

/** Returns the spec with its name in the online mall. The main spec is named after its unit there. */
const withOnlineName = (spec: ItemSpec): ItemSpec => ({
  ...spec,
  online_spec_name: !isSoldIn(spec, 'ONLINE') ? '' : spec.main_spec_flag ? spec.spec_unit_name : spec.online_spec_name,
});

const weighed = (spec: ItemSpec, weight_flag: boolean): ItemSpec => ({
  ...spec,
  weight_flag,
  ...(!weight_flag && { item_grade_package_actived: false }),
});

function identityRows(spec: ItemSpec, context: SpecContext): Group {
  const { item, line, itemApplication, onBarcode } = context;
  // The main spec has the values of the goods.
  const locked = !!spec.main_spec_flag;
  const isInBaseUnit = disabledSpecRate(spec, item, line);
  return {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '规格名称' }),
        field: 'spec_name',
        required: true,
        maxLength: 50,
        locked,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '规格代码' }),
        field: 'spec_code',
        required: !itemApplication,
        maxLength: 50,
        locked,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '速记码' }),
        field: 'spec_pinyin',
        required: true,
        maxLength: 50,
        locked,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '条码' }),
        field: 'bar_code',
        maxLength: 50,
        scan: true,
        locked,
        onDone: onBarcode,
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '规格单位' }),
        required: true,
        text: spec.spec_unit_name,
        locked: isInBaseUnit,
        open: () =>
          picked(
            pickProductUnit({
              value: spec.spec_unit_name,
              immutableRate: true,
              unitGroupName: item.unit_group_name || '系统默认组',
            }),
            (held, { name, rate }) => {
              const changed = specInUnit(held, item, { name, rate });
              return withOnlineName(held.spec_num ? changed : weighed(changed, isWeight(name)));
            },
          ),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '换算率' }),
        field: 'convert_rate',
        locked: isInBaseUnit,
        follow: (held, convert_rate) => withRates({ ...held, convert_rate }, item),
      },
    ],
  };
}

/** Returns the rows with the places where the spec is sold, and their own fields. */
function sceneRows(spec: ItemSpec, { item, line }: SpecContext): Group {
  const names = sceneNames();
  const scene = (code: SpecScene): Row => ({
    type: 'switch',
    title: names[code],
    value: isSoldIn(spec, code),
    follow: (held, isOn) => {
      if (!isOn && code === 'OFFLINE') return offTheTills(held);
      const others = (held.scene_list ?? []).filter((other) => other !== code);
      const changed = withOnlineName({ ...held, scene_list: isOn ? [...others, code] : others });
      return code === 'OFFLINE' ? withTillUnit(changed, item, line) : changed;
    },
  });
  return {
    title: $t({ defaultMessage: '应用范围' }),
    rows: [
      scene('OFFLINE'),
      {
        type: 'number',
        title: $t({ defaultMessage: '条码秤标签号' }),
        help: $t({
          defaultMessage: '1、限填数字0-99\n2、不支持的条码秤：大华、碧彩、托利多、数衡、友声、太航',
        }),
        field: 'barcode_scale_label_num',
        emptyAs: 'nothing',
        visible: isSoldIn(spec, 'OFFLINE'),
      },
      scene('ONLINE'),
      {
        type: 'text',
        title: $t({ defaultMessage: '线上规格名称' }),
        field: 'online_spec_name',
        maxLength: 50,
        visible: isSoldIn(spec, 'ONLINE'),
        locked: !!spec.main_spec_flag,
      },
      scene('WHOLESALE'),
    ],
  };
}

function priceRows({ item, preferences, ...mode }: SpecContext): Group {
  const locked = !mayPrice('零售价', '编辑', mode);
  const price = (title: string, field: Extract<keyof ItemSpec, `${string}_price`>, visible = true): Row => ({
    type: 'number',
    title,
    field,
    precision: 4,
    locked,
    visible,
  });
  return {
    title: $t({ defaultMessage: '价格' }),
    rows: mayPrice('零售价', '查询', mode)
      ? [
          ...regularPriceRows(item, mode),
          price($t({ defaultMessage: '售价2' }), 'item_grade_level2_price', preferences.level2Price),
          price($t({ defaultMessage: '售价3' }), 'item_grade_level3_price', preferences.level3Price),
          price($t({ defaultMessage: '售价4' }), 'item_grade_level4_price', preferences.level4Price),
          price($t({ defaultMessage: '线下最低售价' }), 'item_grade_min_price'),
          price($t({ defaultMessage: '线下最高售价' }), 'item_grade_max_price'),
        ]
      : [],
  };
}

const flagRows = (spec: ItemSpec): Group => ({
  rows: [
    { type: 'switch', title: $t({ defaultMessage: '是否议价' }), field: 'item_grade_change_price_flag' },
    { type: 'switch', title: $t({ defaultMessage: '是否折扣' }), field: 'item_grade_discounted' },
    { type: 'switch', title: $t({ defaultMessage: '是否积分' }), field: 'item_grade_point_actived' },
    { type: 'switch', title: $t({ defaultMessage: '是否停售' }), field: 'item_grade_sale_cease_flag' },
    {
      type: 'switch',
      title: $t({ defaultMessage: '是否称重' }),
      field: 'weight_flag',
      locked: !!spec.main_spec_flag,
      follow: weighed,
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '启用包装盒' }),
      field: 'item_grade_package_actived',
      locked: !spec.weight_flag,
    },
  ],
});

/** Returns the form of one spec. */
export const specGroups = (spec: ItemSpec, context: SpecContext): Group[] => [
  identityRows(spec, context),
  sceneRows(spec, context),
  priceRows(context),
  flagRows(spec),
];
