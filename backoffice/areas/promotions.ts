import dayjs from 'dayjs';
import { area, PAGE, page, Refusal, takes } from '../area';
import { DAY, stamp } from '../clock';
import { listed } from '../documents';
import { HEAD_OFFICE, SHOPS } from '../seed/documents';
import type { World } from '../world';

/** Promotions at the tills. `days` are the first and the last one, counted from today. Each shop has made one itself. */
const PROMOTIONS = [
  { policyOrderType: '单品特价', days: [-9, 5] },
  { policyOrderType: '单品折扣', days: [-30, -21] },
  { policyOrderType: '类别折扣', days: [-3, 0] },
  { policyOrderType: '单品特价', days: [3, 12] },
  { policyOrderType: '全场折扣', days: [-2, 4], stateCode: 1 },
  { policyOrderType: '单品特价', days: [-2, 4], policyType: '超量特价' },
  { policyOrderType: '单品折扣', days: [-2, 4], policyType: '促销折扣' },
  ...SHOPS.map((shop) => ({ policyOrderType: '单品特价', days: [-1, 3], shop }) as const),
] as const;

/** The kinds of documents that hold promotions of other types. */
const DOCUMENTS: Record<string, string> = { 超量特价: 'quantityOffer', 促销折扣: 'amountOffer' };
const audited = (world: World, kind: string): string | undefined =>
  world.documents(kind).find({ limit: 1, orderState: 'AUDITED' })[0]?.orderFid;

function promotionsOf(world: World) {
  const on = (days: number) => stamp(world.clock() + days * DAY).slice(0, 10);
  return PROMOTIONS.map(({ policyOrderType, days: [from, to], ...own }, i) => ({
    policyNo:
      ('policyType' in own && audited(world, DOCUMENTS[own.policyType]!)) ||
      `PP${on(from).replaceAll('-', '').slice(2)}${String(i + 1).padStart(4, '0')}`,
    policyType: 'policyType' in own ? own.policyType : '促销特价',
    policyOrderType,
    policyDateFrom: `${on(from)} 00:00:00`,
    policyDateTo: `${on(to)} 00:00:00`,
    policyTimeFrom: `${on(from)} 08:00:00`,
    policyTimeTo: `${on(to)} 21:30:00`,
    state: { stateCode: 'stateCode' in own ? own.stateCode : 3 },
    /** The shop that has made it for itself. The others are for all shops. */
    shop: 'shop' in own ? own.shop : undefined,
    /** The four goods from `4 * place` on belong to the promotion. */
    place: i,
  }));
}

/** 1 for future promotions, 2 for running ones, 3 for past ones. */
const stageOf = ({ policyDateFrom, policyDateTo }: ReturnType<typeof promotionsOf>[number], world: World): number => {
  const today = stamp(world.clock()).slice(0, 10);
  if (policyDateFrom.slice(0, 10) > today) return 1;
  return policyDateTo.slice(0, 10) < today ? 3 : 2;
};

function wholePromotion(policyNo: string, world: World) {
  const found = promotionsOf(world).find((each) => each.policyNo === policyNo);
  if (!found) throw new Refusal('促销单不存在');
  const { place, shop, policyOrderType, state: _state, policyType: _type, ...promotion } = found;
  const goods = world.goods.slice(place * 4, place * 4 + 4);
  const isSingle = policyOrderType.startsWith('单品');
  return {
    ...promotion,
    policyPromotionType: policyOrderType,
    policyMonActived: true,
    policyTuesActived: false,
    policyWedActived: true,
    policyThursActived: false,
    policyFriActived: true,
    policySatActived: true,
    policySunActived: true,
    policyPromotionRepeatType: '每周',
    policyPromotionRepeatEnd: null,
    policyCardOnly: place % 2 === 0,
    policyPromotionCardOnce: false,
    policyPromotionTotalLimit: 500,
    policyPromotionDiscount: 0.85,
    branchs: world.branches
      .filter(({ branchNum }) => branchNum === shop)
      .map(({ branchNum, branchName }) => ({ branchNum, branchName })),
    posItemTypes:
      policyOrderType === '类别折扣'
        ? world.categories
            // The kinds of apples and pears, not all fruit above them.
            .filter(({ categoryCode }) => categoryCode.length > 4)
            .slice(0, 2)
            .map(({ categoryCode, categoryName }) => ({
              posItemTypeCode: categoryCode,
              posItemTypeName: categoryName,
            }))
        : null,
    itemExceptNums: isSingle ? null : goods.slice(0, 2).map(({ itemNum }) => itemNum),
    policyPromotionDetails: isSingle
      ? goods.map(({ itemNum, itemName, itemRegularPrice = 10 }, i) => ({
          policyPromotionDetailNum: i + 1,
          itemNum,
          itemName,
          policyPromotionDetailStdPrice: itemRegularPrice,
          policyPromotionDetailSpecialPrice: Math.round(itemRegularPrice * 80) / 100,
          policyPromotionDetailBillLimit: 2,
        }))
      : null,
  };
}

/** Returns the goods of a promotion as filters for reports. */
export function promotedGoods(policyNo: string, world: World) {
  const { policyPromotionDetails, posItemTypes } = wholePromotion(policyNo, world);
  return {
    itemNums: policyPromotionDetails?.map(({ itemNum }) => itemNum),
    categoryCodes: posItemTypes?.map(({ posItemTypeCode }) => posItemTypeCode),
  };
}

/** The list of promotions, and their results. */
export const promotions = area({
  prefix: '/vireon-center/v2/pos/',
  payload: 'content',
  calls: {
    'POST policyPromotion/analysis': takes(
      [...PAGE, 'state', 'dateFrom', 'dateTo', 'orderFid', 'dateType', 'branchNums', 'applyBranchNums'],
      ({ body }, world) => {
        const { branchNums, applyBranchNums } = body;
        const found = promotionsOf(world).filter(
          (promotion) =>
            (!branchNums || listed(branchNums).includes(String(promotion.shop ?? HEAD_OFFICE))) &&
            (!applyBranchNums || !promotion.shop || listed(applyBranchNums).includes(String(promotion.shop))) &&
            stageOf(promotion, world) === Number(body.state) &&
            promotion.policyNo.includes(body.orderFid ?? '') &&
            dayjs(promotion.policyDateFrom).isBefore(body.dateTo) &&
            !dayjs(promotion.policyDateTo).isBefore(body.dateFrom),
        );
        return { list: page(found, body).map(({ place: _, shop: __, ...promotion }) => promotion) };
      },
    ),
    'GET policyPromotionOne/:id': ({ params }, world) => wholePromotion(params.id!, world),
  },
});
