import { orNone } from '#/components/text/orNone';
import { product } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import type { ProductRecord, ProductSettingParams } from '#/trade/goods/company/companyGoods';
import { convertPosCommissionData } from '#/trade/goods/company/editorValues';
import { mayPrice, type ProductPriceKind } from '#/trade/goods/company/productContext';
import { NO_COMMISSION, productTypes, sceneNames } from '#/trade/goods/company/productKinds';
import { type FactGroup, factSheet, type MaybeFact, priceFacts, stateFacts, unitFact } from '#/trade/goods/factSheet';

const adjustments = (): Record<number, string> => ({
  1: $t({ defaultMessage: '否' }),
  2: $t({ defaultMessage: '是' }),
  3: $t({ defaultMessage: '仅总部可调' }),
});

/** Returns the prices that the user may see, by unit. */
function productPriceFacts(item: ProductRecord): MaybeFact[] {
  const priced = (kind: ProductPriceKind, price: number | undefined | null, unit = item.unit_name) =>
    price === undefined || price === null || !mayPrice(kind, '查询')
      ? undefined
      : perUnit(`¥${unitPriceText(price)}`, unit);
  const main = (item.item_specs ?? []).find(({ main_spec_flag }) => main_spec_flag) ?? {};
  const retail = (price?: number) => priced('零售价', price, main.spec_unit_name);
  return priceFacts({
    regular: retail(main.item_grade_regular_price),
    level2: retail(main.item_grade_level2_price),
    level3: retail(main.item_grade_level3_price),
    level4: retail(main.item_grade_level4_price),
    lowest: retail(main.item_grade_min_price || undefined),
    highest: retail(main.item_grade_max_price || undefined),
    cost: priced('进货价', item.item_cost_price),
    transfer: priced('配送价', item.item_transfer_price),
    wholesale: priced('批发价', item.item_wholesale_price),
    wholesale2: priced('批发价', item.item_level2_wholesale),
    wholesale3: priced('批发价', item.item_level3_wholesale),
    wholesale4: priced('批发价', item.item_level4_wholesale),
  });
}

function specFacts(item: ProductRecord): MaybeFact[] {
  const scenes = sceneNames();
  const maySee = mayPrice('零售价', '查询');
  return (item.item_specs ?? []).map((spec) => {
    const { spec_name = '', spec_unit_name = '', convert_rate, scene_list = [], bar_code } = spec;
    const price =
      maySee && spec.item_grade_regular_price
        ? perUnit(`¥${unitPriceText(spec.item_grade_regular_price)}`, spec_unit_name)
        : '';
    return [
      spec_name,
      [
        bar_code,
        unitFact(spec_unit_name, convert_rate, item.unit_name),
        scene_list.map((scene) => scenes[scene]).join($t({ defaultMessage: '、' })),
        price,
      ]
        .filter(Boolean)
        .join('\n'),
    ];
  });
}

/**
 * Returns the company's attributes of the goods, for users who may see them. Of two values of an attribute the later one
 * counts.
 */
function propertyFacts(item: ProductRecord, { property_list = [] }: ProductSettingParams): MaybeFact[] {
  if (!mayInBase(`${ARCHIVE}拓展属性-查询`)) return [];
  const values = new Map(
    (item.extended_property_relation_list ?? []).map(({ item_extended_property, property_value }) => [
      item_extended_property.sort_num,
      property_value,
    ]),
  );
  return property_list.map(({ extended_property_name, sort_num }) => [
    extended_property_name,
    orNone(values.get(sort_num)),
  ]);
}

function commissionFacts({ sale_commission_dto }: ProductRecord): MaybeFact[] {
  const commission = convertPosCommissionData(sale_commission_dto ?? {}, false);
  const { commission_type = NO_COMMISSION, commission_money } = commission;
  return [
    [$t({ defaultMessage: '销售提成' }), inWords(commission_type)],
    [
      $t({ defaultMessage: '提成金额(比例%)' }),
      commission_type === NO_COMMISSION ? undefined : (commission_money ?? 0),
    ],
  ];
}

/** Returns the facts of a product's record, without empty ones and those that the user may not see. */
export function productFacts(item: ProductRecord, settings: ProductSettingParams): FactGroup[] {
  const percent = (share?: number | null) =>
    share === undefined || share === null ? undefined : `${product(share, 100)}%`;
  const main = (item.item_specs ?? []).find(({ main_spec_flag }) => main_spec_flag) ?? {};

  return factSheet([
    [
      $t({ defaultMessage: '基本信息' }),
      [
        [$t({ defaultMessage: '商品代码' }), item.item_code],
        [$t({ defaultMessage: '条码' }), item.bar_code],
        [
          $t({ defaultMessage: '一品多码' }),
          item.item_bars?.map(({ item_bar_code }) => item_bar_code).join($t({ defaultMessage: '、' })),
        ],
        [$t({ defaultMessage: '速记码' }), item.pinyin],
        [$t({ defaultMessage: '规格' }), item.spec],
        [$t({ defaultMessage: '产地' }), item.made_in],
        [$t({ defaultMessage: '类别' }), item.item_category?.[0]?.category_name],
        [$t({ defaultMessage: '品牌' }), item.item_brand?.[0]?.brand_name],
        [$t({ defaultMessage: '部门' }), item.item_department?.[0]?.item_department_name],
        [$t({ defaultMessage: '商品类型' }), item.item_type && productTypes()[item.item_type]],
        [$t({ defaultMessage: '经营方式' }), inWords(item.item_method)],
        [$t({ defaultMessage: '成本核算方式' }), inWords(item.item_cost_mode)],
        [$t({ defaultMessage: '采购方式' }), inWords(item.item_purchase_scope)],
        [$t({ defaultMessage: '税收编码' }), item.tax_code],
        [$t({ defaultMessage: '进项税率' }), percent(item.item_in_tax)],
        [$t({ defaultMessage: '销项税率' }), percent(item.item_out_tax)],
        [$t({ defaultMessage: '仓储位置' }), item.item_store_place],
        [$t({ defaultMessage: '有效天数' }), item.valid_period || undefined],
        [
          $t({ defaultMessage: '商品标签' }),
          item.item_tag_relations?.map(({ item_tag }) => item_tag.tag_name).join($t({ defaultMessage: '、' })),
        ],
        [
          $t({ defaultMessage: '经营范围' }),
          item.scope_list?.map((scope) => scope.business_scope_name).join($t({ defaultMessage: '、' })),
        ],
        [
          $t({ defaultMessage: '要货模板' }),
          item.request_templates?.map(({ branch_item_name }) => branch_item_name).join($t({ defaultMessage: '、' })),
        ],
      ],
    ],
    [$t({ defaultMessage: '拓展属性' }), propertyFacts(item, settings)],
    [$t({ defaultMessage: '价格' }), productPriceFacts(item)],
    [$t({ defaultMessage: '规格明细' }), specFacts(item)],
    [
      $t({ defaultMessage: '组合明细' }),
      (item.combine_item_list ?? []).map(
        ({ combined_item_num, item_name, quantity }): MaybeFact => [item_name ?? String(combined_item_num), quantity],
      ),
    ],
    [
      $t({ defaultMessage: '状态' }),
      [
        ...stateFacts({
          isNotSold: main.item_grade_sale_cease_flag,
          isNotBought: item.item_stock_cease_flag,
          status: item.item_status,
          isWeighed: item.item_weight_flag,
          isBargained: main.item_grade_change_price_flag,
          earnsPoints: main.item_grade_point_actived,
          isDiscounted: main.item_grade_discounted,
        }),
        [$t({ defaultMessage: '允许调价' }), adjustments()[item.item_price_adj ?? 0]],
      ],
    ],
    [$t({ defaultMessage: '提成与仓储' }), commissionFacts(item)],
  ]);
}
