import type { FormGroup, FormRow } from '#/components/form/formRows';
import type { GoodsCommissionType } from '#/services/goods/goodsInfo';
import { GRADED } from '#/services/goods/gradeOver';
import { LICENSE_GUOSHU } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { commissionRows, stateRows } from '#/trade/goods/goodsRows';
import { type GoodsDraft, isNew, type SalesChannel } from '#/trade/goods/record/goodsDraft';
import type { GoodsFormContext } from '#/trade/goods/record/goodsRules';
import { withWeighing } from '#/trade/goods/record/goodsTypes';

type Group = FormGroup<GoodsDraft>;
type Row = FormRow<GoodsDraft>;

/** Types without stock. */
const WITHOUT_STOCK = [4, 5, 8, 9];
const INGREDIENT = 9;
/** Types that can be made in the shop. */
const MADE = [1, 6, 9, GRADED];

export function goodsFlagRows(item: GoodsDraft, { session }: GoodsFormContext): Group {
  const { branchProduct } = session.user;
  const { itemType = 1 } = item;
  const synchronised: Row = {
    type: 'switch',
    title: $t({ defaultMessage: '自动同步Velmora' }),
    field: 'autoZorvane',
    visible: !session.unionUser.company.new_interface_flag,
  };
  return stateRows<GoodsDraft>(
    {
      isBargained: { field: 'itemPosChangePriceFlag' },
      isNotSold: { field: 'itemSaleCeaseFlag', locked: itemType === GRADED },
      isNotBought: { field: 'itemStockCeaseFlag' },
      isDormant: { value: !!item.itemStatus, follow: (_, isDormant) => ({ itemStatus: isDormant ? 1 : 0 }) },
      isWeighed: {
        field: 'itemWeightFlag',
        follow: (draft, isWeighed) => withWeighing(draft, isWeighed, branchProduct),
      },
      hasBox: {
        field: 'itemPackageActived',
        locked: !item.itemWeightFlag,
        visible: itemType !== GRADED || branchProduct !== LICENSE_GUOSHU,
      },
      earnsPoints: { field: 'itemPointActived' },
      isDiscounted: { field: 'itemDiscounted' },
      sellsWithoutStock: { field: 'itemSaleNoStore', visible: !WITHOUT_STOCK.includes(itemType) },
      repricing: { field: 'itemPriceAdj', visible: itemType !== INGREDIENT },
      validDays: { field: 'itemValidPeriod' },
      remindDays: { field: 'itemRemindPeriod' },
      isSoldOnline: { field: 'itemWholesaleFlag' },
      hasPriceTag: { field: 'itemPriceTagFlag' },
      hasTillLabel: { field: 'itemPrintLabelFlag' },
      isMade: { field: 'itemManufactureFlag', visible: MADE.includes(itemType) },
    },
    [synchronised],
  );
}

const NONE: GoodsCommissionType = '没有提成';
const BY_PROFIT: GoodsCommissionType = '按销售利润百分比提成';
const BY_SALES: GoodsCommissionType = '按销售额百分比提成';
const COMMISSIONS: GoodsCommissionType[] = [NONE, '固定提成金额', BY_PROFIT, BY_SALES];

export function goodsCommissionRows({ commissionType }: GoodsDraft): Group {
  const type = commissionType || NONE;
  return commissionRows<GoodsDraft>({
    kind: {
      options: wordOptions(COMMISSIONS),
      value: type,
      follow: (_, chosen) => ({ commissionType: chosen as GoodsCommissionType }),
    },
    amount: {
      title: $t({ defaultMessage: '提成金额(比例)' }),
      field: 'commissionMoney',
      visible: type !== NONE,
    },
    base: { field: 'commissionBase', visible: type === BY_PROFIT || type === BY_SALES },
    onlyAtFullPrice: { field: 'commissionWithoutPromotion' },
    place: { field: 'itemStorePlace' },
  });
}

/** Returns the rows for the sales channels of new goods. Shops are always included. */
export function salesChannelRows(item: GoodsDraft, { session }: GoodsFormContext): Group {
  const scope = (title: string, code: SalesChannel): Row => ({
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
