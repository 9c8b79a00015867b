import { cents } from '../amounts';
import { area, checkBranch, finds, needs, Refusal, takes, worksAt } from '../area';
import { type Level, pricedAt, setBranchPrice } from '../branchPrices';
import { stamp } from '../clock';
import type { Fields, StoredDocuments } from '../documents';
import { GOODS_QUERY } from '../goodsQuery';
import { addKind } from '../kinds';
import { goods } from '../seed/goods';
import type { World } from '../world';
import { categoriesWith } from './goods';

const NAME = 'tillPriceAdjustment';

/** The field of a line for each new price. The price before has the same name after "ori". */
const PRICES = {
  LEVEL_1: 'regularPrice',
  LEVEL_2: 'level2Price',
  LEVEL_3: 'level3Price',
  LEVEL_4: 'level4Price',
  MIN: 'minPrice',
  MAX: 'maxPrice',
};
const capital = (name: string) => name[0]!.toUpperCase() + name.slice(1);
const LINE_PRICES = Object.values(PRICES).flatMap((name) => [name, `ori${capital(name)}`]);

addKind(NAME, {
  series: 'TP',
  states: { making: [1, 'CREATED'], audited: [2, 'AUDITED'], effective: [3, 'AUDITED'], void: [7, 'CANCELED'] },
  branches: ['branchNum'],
  rights: { make: '商品调价单制单' },
  trade: 'Transfer',
  // The shop makes a third of them, also the newest.
  // Those that wait take effect after today, so that none of them is late.
  header: ({ pick }, { step, date, waits }) => ({
    ...(step % 3 === 2
      ? { branchNum: 11, appliedBranch: [11] }
      : { branchNum: 99, appliedBranch: pick([[11], [11, 12]]) }),
    level: ['LEVEL_1'],
    effectiveDate: `${date(waits ? 3 : 1)} 00:00:00`,
    invalidTime: '',
    returnType: 'BEFORE_ADJ',
    noticeTimeTypes: ['AUDIT'],
  }),
  // The goods already cost what was adjusted earlier.
  line: ({ itemNum, itemPrice }, { waits }) => {
    const price = goods.find((item) => item.itemNum === itemNum)?.itemBranchSalePrice ?? itemPrice;
    return waits
      ? { regularPrice: cents(price * 1.1), oriRegularPrice: price }
      : { regularPrice: price, oriRegularPrice: cents(price * 0.9) };
  },
  ends: ['effective', 'effective', 'effective', 'void'],
});

const branchesOf = ({ branches }: World, numbers: number[]) =>
  branches
    .filter(({ branchNum }) => numbers.includes(branchNum))
    .map(({ branchNum, branchName }) => ({ branchNum, branchName }));

const read = (document: Fields, world: World): Fields => ({
  priceAdjustmentFid: document.orderFid,
  state: document.orderStateName,
  priceAdjustmentEffectiveFlag: document.orderState === 3,
  branchNum: document.branchNum,
  appliedBranch: branchesOf(world, document.appliedBranch),
  level: document.level,
  effectiveDate: document.effectiveDate,
  invalidTime: document.invalidTime,
  returnType: document.returnType,
  noticeTimeTypes: document.noticeTimeTypes,
  details: document.details.map((line: Fields) => {
    const goods = world.goods.find(({ itemNum }) => itemNum === line.itemNum)!;
    const grade = goods.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === line.itemGradeNum);
    return {
      ...Object.fromEntries(LINE_PRICES.map((name) => [`adjustmentDetail${capital(name)}`, line[name]])),
      posVariant: {
        itemNum: goods.itemNum,
        itemName: grade?.itemGradeName ?? goods.itemName,
        itemSpec: goods.itemSpec,
        itemBarcode: grade?.itemGradeBarcode ?? goods.itemBarcode,
        itemUnit: goods.itemUnit,
        posVariantNum: { itemGradeNum: grade?.itemGradeNum },
      },
      posImages: (goods.posImageDTOS ?? []).map(({ posImageId, posImageUrl, posImageDefault }) => ({
        posImageId,
        posImageUrl,
        posImageDefault,
      })),
    };
  }),
});

/** The branches of an adjustment; all if it names none. */
const branchesIn = ({ appliedBranch }: Fields, { branches }: World): number[] =>
  appliedBranch.length ? appliedBranch : branches.map(({ branchNum }) => branchNum);

const listed = (document: Fields, world: World): Fields => ({
  priceAdjustmentFid: document.orderFid,
  state: document.orderStateName,
  priceAdjustmentEffectiveFlag: document.orderState === 3,
  priceAdjustmentAppliedBranch: branchesOf(world, document.appliedBranch),
  priceAdjustmentCreator: document.orderCreator,
  priceAdjustmentCreateTime: document.orderCreateTime,
  priceAdjustmentAuditor: document.orderAuditor,
  priceAdjustmentAuditTime: document.orderAuditTime,
  priceAdjustmentEffectiveDate: document.effectiveDate,
  priceAdjustmentInvalidTime: document.invalidTime || undefined,
  priceAdjustmentReturnType: document.returnType,
  priceAdjustmentPrintCount: 0,
});

const onOne = (step: (documents: StoredDocuments, id: string, person: string, world: World) => unknown) =>
  takes(['priceAdjustmentFid', 'loginBranchNum'], ({ body, query, account }, world) => {
    const id = String(body.priceAdjustmentFid ?? query.priceAdjustmentFid);
    const documents = world.documents(NAME);
    checkBranch(account, ...branchesIn(documents.read(id), world));
    return step(documents, id, account.name, world) ?? null;
  });

/** Sends the new prices of an audited adjustment to the tills of its branches. */
function apply(world: World, id: string): void {
  const { level, details, ...document } = world.documents(NAME).move(id, 'audited', 'effective');
  for (const branchNum of branchesIn(document, world))
    for (const line of details)
      for (const each of level) {
        const price = line[PRICES[each as Level]];
        if (price === undefined || each === 'MIN' || each === 'MAX') continue;
        setBranchPrice(world, {
          branchNum,
          itemNum: line.itemNum,
          itemGradeNum: line.itemGradeNum,
          level: each,
          price,
        });
      }
}

const retail = area({
  prefix: '/vireon-retail/quorix.retail.business.',
  payload: 'result',
  snake: true,
  calls: {
    'POST priceadjustment.save': takes(
      [
        ...['priceAdjustmentFid', 'branchNum', 'appliedBranch', 'level'],
        ...['effectiveDate', 'invalidTime', 'returnType', 'noticeTimeTypes'],
        // Sent for an adjustment that was read before.
        'state',
        'priceAdjustmentEffectiveFlag',
        { details: [...LINE_PRICES, { posVariantNum: ['itemNum', 'itemGradeNum'] }] },
      ] as const,
      ({ body, account }, world) => {
        const {
          priceAdjustmentFid: id,
          state: _,
          priceAdjustmentEffectiveFlag: __,
          details,
          ...fields
        } = body as Fields;
        if (!details?.length) throw new Refusal('商品明细不能为空');
        for (const branchNum of branchesIn(fields, world)) checkBranch(account, branchNum);
        const lines = details.map(({ posVariantNum, ...prices }: Fields) => ({ ...prices, ...posVariantNum }));
        return world.documents(NAME).save({ ...fields, details: lines }, { id, creator: account.name }).orderFid;
      },
    ),
    'POST priceadjustment.audit': onOne((documents, id, person) => void documents.audit(id, person)),
    'POST priceadjustment.invalid': onOne((documents, id) => void documents.void(id)),
    'POST priceadjustment.delete': onOne((documents, id) => documents.remove(id)),
    'GET priceadjustment.read': onOne((documents, id, _, world) => read(documents.read(id), world)),
    'POST priceadjustment.batchapply.v2': takes(
      [{ applyList: ['priceAdjustmentFid', 'posBroadcastFlag'] }],
      ({ body }, world) => {
        for (const { priceAdjustmentFid } of body.applyList) apply(world, priceAdjustmentFid);
        return null;
      },
    ),
    'POST priceadjustment.page': needs(
      ['商品调价单查看', '商品调价单制单', '商品调价单审核'],
      takes(
        [
          ...['pageNumber', 'pageSize', 'date', 'dateTimes', 'dateType=CREATED'],
          ...['appliedBranchNums', 'departments', 'states', 'priceAdjustmentFid'],
          { orders: ['direction=DESC', 'property=price_adjustment_create_time'] },
        ] as const,
        ({ body, account }, world) => {
          const { pageNumber, pageSize, states = [], appliedBranchNums = [], departments = [] } = body;
          const [dateFrom, dateTo] = body.dateTimes ?? body.date;
          const isOfDepartment = (line: Fields) =>
            departments.includes(world.goods.find(({ itemNum }) => itemNum === line.itemNum)?.itemDepartment);
          const isAsked = ({ appliedBranch, orderFid, details }: Fields): boolean =>
            finds(body.priceAdjustmentFid, [orderFid]) &&
            (!departments.length || details.some(isOfDepartment)) &&
            (!appliedBranchNums.length || appliedBranch.some((each: number) => appliedBranchNums.includes(each))) &&
            branchesIn({ appliedBranch }, world).some((each) => worksAt(account, each));
          const paging = { offset: (pageNumber - 1) * pageSize, limit: pageSize };
          const rows = world
            .documents(NAME)
            .find({ ...paging, dateFrom, dateTo, orderState: states.join(',') }, isAsked);
          return { content: rows.map((row) => listed(row, world)), totalElements: rows[0]?.totalCount ?? 0 };
        },
      ),
    ),
    // Returns running promotions with special prices for these goods.
    'POST policy.priceadjustmentcheckpolicy': takes(
      ['appliedBranchNums', { details: ['itemNum', 'itemGradeNum', 'regularPrice'] }],
      ({ body }, world) => {
        const today = stamp(world.clock()).slice(0, 10);
        const promotions = world.documents('promoteActivity');
        const running = promotions
          .find({ limit: 1000, orderState: 'AUDITED' })
          .filter(({ policyPromotionDateTo }) => policyPromotionDateTo >= today)
          .map(({ orderFid }) => promotions.read(orderFid));
        return (body.details as Fields[]).flatMap(({ itemNum, itemGradeNum, regularPrice }) =>
          running.flatMap(({ orderFid, details }) =>
            details
              .filter(
                ({ posVariant }: Fields) =>
                  posVariant.itemNum === itemNum && (posVariant.itemGradeNum ?? null) === (itemGradeNum ?? null),
              )
              .map(({ posVariant, policyPromotionDetailSpecialPrice }: Fields) => ({
                itemName: posVariant.itemName,
                policyType: '促销特价',
                policyNo: orderFid,
                regularPrice,
                specialPrice: policyPromotionDetailSpecialPrice,
                posVariantNum: { itemNum, itemGradeNum },
              })),
          ),
        );
      },
    ),
  },
});

const center = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST priceItemCategory': takes(GOODS_QUERY, ({ body }, world) =>
      categoriesWith(body, world).map(({ categoryParentCode, ...category }) => ({
        ...category,
        parentCategoryCode: categoryParentCode,
      })),
    ),
    'POST itemBranch/price': takes(['itemNum', 'itemGradeNum', 'branchNums'], ({ body }, world) => {
      const goods = world.goods.find(({ itemNum }) => itemNum === body.itemNum);
      if (!goods) throw new Refusal('商品不存在');
      return branchesOf(world, String(body.branchNums).split(',').map(Number)).map((branch) => {
        const item = pricedAt(world, branch.branchNum, goods);
        const grade = item.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === body.itemGradeNum);
        return {
          ...branch,
          storeMatrixRegularPrice: grade?.itemGradeRegularPrice ?? item.itemBranchSalePrice,
          storeMatrixLevel2Price: grade?.itemGradeLevel2Price ?? item.itemBranchSalePrice2,
          storeMatrixLevel3Price: grade?.itemGradeLevel3Price ?? item.itemBranchSalePrice3,
          storeMatrixLevel4Price: grade?.itemGradeLevel4Price ?? item.itemBranchSalePrice4,
        };
      });
    }),
  },
});

/** New prices at the tills, and prices of single branches. */
export const tillPrices = [retail, center];
