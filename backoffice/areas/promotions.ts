import { area, finds, PAGE, page, takes } from '../area';
import { stamp } from '../clock';
import { type Fields, listed } from '../documents';
import type { World } from '../world';

/** The kinds of promotions at the tills, with their names in lists and the beginning of their fields. */
const KINDS = [
  { kind: 'promoteActivity', policyType: '促销特价', head: 'policyPromotion' },
  { kind: 'quantityOffer', policyType: '超量特价', head: 'promotionQuantity' },
  { kind: 'amountOffer', policyType: '促销折扣', head: 'policyDiscount' },
] as const;
type Kind = (typeof KINDS)[number];

/** The names of what a promotion lowers. Those of the other kinds are called like their kind. */
const ORDER_TYPES: Record<string, string> = {
  SINGLE_PRICE: '单品特价',
  SINGLE_DISCOUNT: '单品折扣',
  CATEGORY_DISCOUNT: '类别折扣',
  WHOLE_DISCOUNT: '全场折扣',
};

function scheduleOf(promotion: Fields, head: Kind['head']) {
  const [from, to] = ['DateFrom', 'DateTo'].map((field) => promotion[head + field].slice(0, 10));
  return {
    policyNo: promotion.orderFid as string,
    policyDateFrom: `${from} 00:00:00`,
    policyDateTo: `${to} 00:00:00`,
    policyTimeFrom: `${from} ${promotion[`${head}TimeFrom`]}`,
    policyTimeTo: `${to} ${promotion[`${head}TimeTo`]}`,
  };
}

/** Returns the branches of a promotion. An empty list stands for all. */
function branchesOf(promotion: Fields, head: Kind['head'], { branches }: World) {
  const named: number[] = promotion[`${head}AppliedBranch`].map((branch: Fields) => branch.branchNum);
  return branches
    .filter(({ branchNum }) => named.length && named.includes(branchNum) !== !!promotion.exceptBranch)
    .map(({ branchNum, branchName }) => ({ branchNum, branchName }));
}

/** 1 for future promotions, 2 for running ones, 3 for past ones. */
const stageOf = ({ policyDateFrom, policyDateTo }: ReturnType<typeof scheduleOf>, world: World): number => {
  const today = stamp(world.clock()).slice(0, 10);
  if (policyDateFrom.slice(0, 10) > today) return 1;
  return policyDateTo.slice(0, 10) < today ? 3 : 2;
};

/** The weekdays as promotions call them, and their names in the record. */
const WEEKDAYS = { Mon: 'Mon', Tues: 'Tues', Wed: 'Wed', Thurs: 'Thurs', Friday: 'Fri', Sat: 'Sat', Sun: 'Sun' };
const REPEATED: Record<string, string> = { EVERY_YEAR: '每年', EVERY_MONTH: '每月', EVERY_DAY: '每日' };

function wholePromotion(policyNo: string, world: World) {
  const promotion = world.documents('promoteActivity').read(policyNo);
  const { policyPromotionRepeatType, policyPromotionRepeatEnd, policyPromotionDiscount = 1 } = promotion;
  return {
    ...scheduleOf(promotion, 'policyPromotion'),
    policyPromotionType: ORDER_TYPES[promotion.type],
    ...Object.fromEntries(
      Object.entries(WEEKDAYS).map(([day, name]) => [
        `policy${name}Actived`,
        !!promotion[`policyPromotion${day}Actived`],
      ]),
    ),
    policyPromotionRepeatType: REPEATED[policyPromotionRepeatType],
    policyPromotionRepeatEnd,
    policyCardOnly: !!promotion.policyPromotionCardOnly,
    policyPromotionCardOnce: !!promotion.policyPromotionCardOnce,
    policyPromotionTotalLimit: promotion.policyPromotionTotalLimit ?? 0,
    policyPromotionDiscount,
    branchs: branchesOf(promotion, 'policyPromotion', world),
    posItemTypes: promotion.policyPromotionItemCategory,
    itemExceptNums: promotion.policyPromotionExceptItem?.map(({ itemNum }: Fields) => itemNum),
    policyPromotionDetails: (promotion.details as Fields[]).map(({ posVariant, ...line }) => ({
      policyPromotionDetailNum: line.orderDetailNum,
      itemNum: posVariant.itemNum as number,
      itemName: posVariant.itemName,
      itemGradeNum: posVariant.itemGradeNum,
      policyPromotionDetailStdPrice: posVariant.itemRegularPrice,
      policyPromotionDetailSpecialPrice: line.policyPromotionDetailSpecialPrice,
      policyPromotionDetailBillLimit: line.policyPromotionDetailBillLimit,
    })),
  };
}

/** Returns the goods of a promotion as filters for reports. */
export function promotedGoods(policyNo: string, world: World) {
  const { policyPromotionDetails, posItemTypes } = wholePromotion(policyNo, world);
  return {
    itemNums: policyPromotionDetails.map(({ itemNum }) => itemNum),
    categoryCodes: posItemTypes?.map(({ posItemTypeCode }: Fields) => posItemTypeCode),
  };
}

/** The list of promotions, and their results. */
export const promotions = area({
  prefix: '/vireon-center/v2/pos/',
  payload: 'content',
  calls: {
    'POST policyPromotion/analysis': takes(
      [...PAGE, 'state', 'dateFrom', 'dateTo', 'orderFid', 'dateType=促销时间', 'branchNums', 'applyBranchNums'],
      ({ body }, world) => {
        const [makers, shops] = [body.branchNums, body.applyBranchNums].map(listed) as [string[], string[]];
        const found = KINDS.flatMap(({ kind, policyType, head }) =>
          world
            .documents(kind)
            .all()
            .filter((promotion) => {
              const schedule = scheduleOf(promotion, head);
              const applied = branchesOf(promotion, head, world);
              return (
                promotion.orderStateName !== 'CANCELED' &&
                (!makers.length || makers.includes(String(promotion.branchNum))) &&
                (!shops.length || !applied.length || applied.some(({ branchNum }) => shops.includes(`${branchNum}`))) &&
                stageOf(schedule, world) === Number(body.state) &&
                finds(body.orderFid, [schedule.policyNo]) &&
                schedule.policyDateFrom <= body.dateTo &&
                schedule.policyDateTo >= body.dateFrom
              );
            })
            .map((promotion) => ({
              made: promotion.orderCreateTime as string,
              ...scheduleOf(promotion, head),
              policyType,
              policyOrderType: ORDER_TYPES[promotion.type] ?? policyType,
              // Below 3 it isn't audited.
              state: { stateCode: promotion.orderAuditTime ? 3 : 1 },
            })),
        ).sort((one, other) => other.made.localeCompare(one.made));
        return { list: page(found, body).map(({ made: _, ...row }) => row) };
      },
    ),
    'GET policyPromotionOne/:id': ({ params }, world) => wholePromotion(params.id!, world),
  },
});
