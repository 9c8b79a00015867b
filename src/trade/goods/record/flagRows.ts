import type { FormGroup, FormRow } from '#/components/form/formRows';
import type { CommissionType } from '#/services/goods/goodsInfo';
import { GRADED } from '#/services/goods/gradeOver';
import { LICENSE_GUOSHU } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { type GoodsDraft, type GoodsScope, isNew } from '#/trade/goods/record/goodsDraft';
import { type GoodsFormContext, namedOptions } from '#/trade/goods/record/goodsRules';
import { withWeighing } from '#/trade/goods/record/goodsTypes';

type Group = FormGroup<GoodsDraft>;
type Row = FormRow<GoodsDraft>;

/** Types that have no stock of their own. */
const WITHOUT_STOCK = [4, 5, 8, 9];
const INGREDIENT = 9;
/** Types that can be made in the shop. */
const MADE = [1, 6, 9, GRADED];

/** How the goods are sold, bought and labelled. */
export function goodsFlagRows(item: GoodsDraft, { session }: GoodsFormContext): Group {
  const { branchProduct } = session.user;
  const { itemType = 1 } = item;
  const rows: Row[] = [
    { type: 'switch', title: $t({ defaultMessage: '是否议价' }), field: 'itemPosChangePriceFlag' },
    {
      type: 'switch',
      title: $t({ defaultMessage: '是否停售' }),
      field: 'itemSaleCeaseFlag',
      locked: itemType === GRADED,
    },
    { type: 'switch', title: $t({ defaultMessage: '是否停购' }), field: 'itemStockCeaseFlag' },
    {
      type: 'switch',
      title: $t({ defaultMessage: '是否休眠' }),
      value: !!item.itemStatus,
      follow: (_, isDormant) => ({ itemStatus: isDormant ? 1 : 0 }),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '是否称重' }),
      field: 'itemWeightFlag',
      follow: (draft, isWeighed) => withWeighing(draft, isWeighed, branchProduct),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '启用包装盒' }),
      field: 'itemPackageActived',
      locked: !item.itemWeightFlag,
      visible: itemType !== GRADED || branchProduct !== LICENSE_GUOSHU,
    },
    { type: 'switch', title: $t({ defaultMessage: '是否积分' }), field: 'itemPointActived' },
    { type: 'switch', title: $t({ defaultMessage: '是否折扣' }), field: 'itemDiscounted' },
    {
      type: 'switch',
      title: $t({ defaultMessage: '允许负库存销售' }),
      field: 'itemSaleNoStore',
      visible: !WITHOUT_STOCK.includes(itemType),
    },
    {
      type: 'options',
      title: $t({ defaultMessage: '允许调价' }),
      field: 'itemPriceAdj',
      visible: itemType !== INGREDIENT,
      options: [
        { value: 2, label: $t({ defaultMessage: '是' }) },
        { value: 1, label: $t({ defaultMessage: '否' }) },
        { value: 3, label: $t({ defaultMessage: '仅总部可调' }) },
      ],
    },
    { type: 'number', title: $t({ defaultMessage: '有效天数' }), field: 'itemValidPeriod', precision: 2 },
    { type: 'number', title: $t({ defaultMessage: '过期催销天数' }), field: 'itemRemindPeriod', precision: 2 },
    { type: 'switch', title: $t({ defaultMessage: '是否允许在线批发' }), field: 'itemWholesaleFlag' },
    { type: 'switch', title: $t({ defaultMessage: '打印价签' }), field: 'itemPriceTagFlag' },
    { type: 'switch', title: $t({ defaultMessage: '前台打印标签' }), field: 'itemPrintLabelFlag' },
    {
      type: 'switch',
      title: $t({ defaultMessage: '加工商品' }),
      field: 'itemManufactureFlag',
      visible: MADE.includes(itemType),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '自动同步Velmora' }),
      field: 'autoZorvane',
      visible: !session.unionUser.company.new_interface_flag,
    },
  ];
  return { title: $t({ defaultMessage: '状态' }), rows };
}

const NONE: CommissionType = '没有提成';
const BY_PROFIT: CommissionType = '按销售利润百分比提成';
const BY_SALES: CommissionType = '按销售额百分比提成';
const COMMISSIONS: CommissionType[] = [NONE, '固定提成金额', BY_PROFIT, BY_SALES];

/** What selling the goods earns, and where they lie. */
export function goodsCommissionRows({ commissionType }: GoodsDraft): Group {
  const type = commissionType || NONE;
  return {
    title: $t({ defaultMessage: '提成与仓储' }),
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '销售提成' }),
        options: namedOptions(COMMISSIONS),
        value: type,
        follow: (_, chosen) => ({ commissionType: chosen as CommissionType }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '提成金额(比例)' }),
        field: 'commissionMoney',
        visible: type !== NONE,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '基准金额' }),
        field: 'commissionBase',
        visible: type === BY_PROFIT || type === BY_SALES,
      },
      {
        type: 'switch',
        title: $t({ defaultMessage: '按标准售价销售时才计算提成' }),
        field: 'commissionWithoutPromotion',
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '仓储位置' }),
        field: 'itemStorePlace',
        placeholder: $t({ defaultMessage: '输入仓储位置' }),
        maxLength: 50,
      },
    ],
  };
}

/** Where new goods are sold. Shops always sell them. */
export function scopeRows(item: GoodsDraft, { session }: GoodsFormContext): Group {
  const scope = (title: string, code: GoodsScope): Row => ({
    type: 'switch',
    title,
    value: item.itemScopes.includes(code),
    locked: code === 'OFFLINE',
    follow: ({ itemScopes }, isOn) => ({
      itemScopes: isOn ? [...itemScopes, code] : itemScopes.filter((other) => other !== code),
    }),
  });
  const rows = [
    {
      ...scope($t({ defaultMessage: '线下' }), 'OFFLINE'),
      help: $t({ defaultMessage: '选择的应用范围将会同时作用于商品下的所有规格' }),
    },
    scope($t({ defaultMessage: '线上' }), 'ONLINE'),
    scope($t({ defaultMessage: '批发' }), 'WHOLESALE'),
  ];
  return {
    title: $t({ defaultMessage: '应用范围' }),
    rows: session.unionUser.company.new_interface_flag && isNew(item) ? rows : [],
  };
}
