import { cents } from '../amounts';
import { type Area, area, finds, type Handler, Refusal, takes, worksAt } from '../area';
import { stamp } from '../clock';
import type { Fields, StoredDocuments } from '../documents';
import { addKind } from '../kinds';
import { branches } from '../seed/chain';
import { HEAD_OFFICE, SHOPS } from '../seed/documents';
import { goods } from '../seed/goods';
import type { World } from '../world';
import { levels, memberCardTypes, schedules } from './tills';

/** Fields of all promotions, after the prefix of their kind. */
const HEAD = [
  'DateFrom',
  'DateTo',
  'TimeFrom',
  'TimeTo',
  ...['Mon', 'Tues', 'Wed', 'Thurs', 'Friday', 'Sat', 'Sun'].map((day) => `${day}Actived`),
  ...['AppliedBranch', 'CardOnly', 'CardType', 'LevelIds'],
  ...['Discount', 'Creator', 'CreateTime', 'Auditor', 'AuditTime'],
];
const PLAIN = ['state', 'branchNum', 'exceptBranch', 'policyScheduleIds'];
const VARIANT = ['itemNum', 'itemGradeNum'];
const GOODS = [...VARIANT, 'itemName', 'itemGradeName', 'itemRegularPrice', 'itemTransferPrice', 'itemCostPrice'];

interface Declared {
  /** The name of the kind for `world.documents`. */
  name: string;
  series: string;
  /** The right to make them. */
  right: string;
  /** Its name in its calls. */
  object: string;
  /** The prefix of its fields. */
  head: string;
  /** The field of its number. */
  number: string;
  /** The field of the lines when they are read, and the fields under which they are sent. */
  lines: string;
  sentLines?: string[];
  /** Its own fields without `head`, those of lines without `head` and "Detail", and fields without a prefix. */
  fields: string[];
  lineFields: string[];
  others?: string[];
  /** Filters of its list. */
  asked: string[];
  categories: string;
  /** The fields of seeded promotions, day by day. Those that wait have the first ones. */
  examples: readonly [Fields, ...Fields[]];
}

const posVariantOf = ({ goods }: Pick<World, 'goods'>, { itemNum, itemGradeNum }: Fields): Fields => {
  const item = goods.find((each) => each.itemNum === itemNum);
  const grade = item?.posItemGrades?.find((each) => each.itemGradeNum === itemGradeNum);
  return {
    itemNum,
    itemGradeNum,
    itemName: grade?.itemGradeName ?? item?.itemName,
    itemRegularPrice: grade?.itemGradeRegularPrice ?? item?.itemBranchSalePrice,
    itemTransferPrice: item?.itemTransferPrice,
    itemCostPrice: item?.itemCostPrice,
  };
};

const isIn = (wanted: number[] | undefined, found: number[]): boolean =>
  !wanted?.length || !found.length || found.some((each) => wanted.includes(each));

function promotions(declared: Declared): Area {
  const {
    name,
    series,
    right,
    object,
    head,
    number,
    lines,
    sentLines = [lines],
    categories,
    examples,
    lineFields,
  } = declared;
  const own = (field: string) => head + field;
  addKind(name, {
    series,
    states: { making: [1, 'CREATED'], audited: [2, 'AUDITED'], void: [7, 'CANCELED'] },
    branches: ['branchNum'],
    rights: { make: right },
    trade: 'Transfer',
    header({ between }, { waits, step, date }) {
      const day = Math.floor(step / 3);
      // Shops make a third of them, also the newest.
      const maker = step % 3 < 2 ? HEAD_OFFICE : SHOPS[waits ? 0 : day % SHOPS.length]!;
      // Head office makes some for all branches.
      const isForAll = maker === HEAD_OFFICE && !waits && day % 2 === 0;
      const shop = maker === HEAD_OFFICE ? SHOPS[0] : maker;
      return {
        ...Object.fromEntries(HEAD.filter((field) => field.endsWith('Actived')).map((field) => [own(field), true])),
        branchNum: maker,
        exceptBranch: false,
        [own('DateFrom')]: date(1),
        [own('DateTo')]: date(waits ? 31 : step % 3 ? 14 : 2),
        [own('TimeFrom')]: '00:00:00',
        [own('TimeTo')]: '23:59:59',
        [own('AppliedBranch')]: branches
          .filter(({ branchNum }) => !isForAll && branchNum === shop)
          .map(({ branchNum, branchName, branchCode }) => ({ branchNum, branchName, branchCode })),
        details: [0, 1].map((place) => {
          const posVariant = posVariantOf({ goods }, { itemNum: goods[between(5, 20) + place * 20]!.itemNum });
          return {
            posVariant,
            ...(lineFields.includes('SpecialPrice') && {
              [own('DetailSpecialPrice')]: cents(posVariant.itemRegularPrice * 0.9),
            }),
            ...(lineFields.includes('MinAmount') && { [own('DetailMinAmount')]: 3 }),
          };
        }),
        ...examples[waits ? 0 : day % examples.length],
      };
    },
  });

  /** Ids are sent, and records with names are returned. */
  const stored = (sent: Fields, world: World): Fields => {
    const { policyScheduleIds = [], supplierNums = [], supplierPolicyPromotions = [], ...fields } = sent;
    const {
      [own('LevelIds')]: levelIds = [],
      [own('CardType')]: codes = [],
      [categories]: categoryCodes = [],
    } = fields;
    const { [own('AppliedBranch')]: applied = [], [own('ExceptItem')]: excepted = [] } = fields;
    const sentDetails = sentLines.map((field) => fields[field]).find(Boolean) ?? [];
    return {
      // A field that isn't sent, such as the repetition, is empty from then on.
      ...Object.fromEntries(declared.fields.map((field) => [own(field), undefined])),
      ...Object.fromEntries(Object.entries(fields).filter(([field]) => ![lines, ...sentLines].includes(field))),
      [own('LevelIds')]: undefined,
      [own('Levels')]: levels
        .filter(({ id }) => levelIds.includes(id))
        .map(({ id, rank }) => ({ id, rank: id < 0 ? null : rank })),
      [own('CardType')]: memberCardTypes.filter(({ typeCode }) => codes.includes(typeCode)),
      policySchedules: schedules.filter(({ policyScheduleId }) => policyScheduleIds.includes(policyScheduleId)),
      supplierPolicyPromotions: world.suppliers
        .filter(({ supplierNum }) => supplierNums.includes(supplierNum))
        .map(({ supplierNum, supplierName }) => ({
          ...supplierPolicyPromotions.find((each: Fields) => each.supplierNum === supplierNum),
          supplierNum,
          supplierName,
        })),
      [categories]: world.categories
        .filter(({ categoryCode }) => categoryCodes.includes(categoryCode))
        .map(({ categoryCode, categoryName }) => ({ posItemTypeCode: categoryCode, posItemTypeName: categoryName })),
      [own('AppliedBranch')]: applied.map((branchNum: number) => {
        const branch = world.branches.find((each) => each.branchNum === branchNum);
        if (!branch) throw new Refusal(`门店${branchNum}不存在`);
        return { branchNum, branchName: branch.branchName, branchCode: branch.branchCode };
      }),
      [own('ExceptItem')]: excepted.map((variant: Fields) => {
        const { itemNum, itemGradeNum, itemName } = posVariantOf(world, variant);
        return { itemNum, itemGradeNum, itemName };
      }),
      // Lines keep the prices at which the goods were added.
      details: sentDetails.map(({ posVariant, posVariantNum, ...line }: Fields) => ({
        ...line,
        posVariant: { ...posVariantOf(world, posVariantNum), ...posVariant },
      })),
    };
  };

  /** Removes fields that only the back office uses. */
  const shown = ({ details, branchName: _, objection: __, ...document }: Fields): Fields => ({
    ...Object.fromEntries(Object.entries(document).filter(([field]) => !field.startsWith('order'))),
    [number]: document.orderFid,
    state: document.orderStateName,
    [own('Creator')]: document.orderCreator,
    [own('CreateTime')]: document.orderCreateTime,
    [own('Auditor')]: document.orderAuditor,
    [own('AuditTime')]: document.orderAuditTime,
    ...(details && { [lines]: details.map(({ orderDetailNum: ___, ...line }: Fields) => line) }),
  });

  const known = [
    ...PLAIN,
    number,
    ...[...HEAD, ...declared.fields].map(own),
    ...(declared.others ?? []),
    categories,
    { [own('ExceptItem')]: VARIANT },
    ...[lines, ...sentLines].map((field) => ({
      [field]: [
        ...['Gross', 'Memo', 'Cancel', ...declared.lineFields].map((each) => own(`Detail${each}`)),
        { posVariant: GOODS },
        { posVariantNum: VARIANT },
      ],
    })),
  ];

  const save = takes(known as string[], ({ body, account }, world) => {
    const { [number]: id, state: _, ...sent } = body as Fields;
    return world.documents(name).save(stored(sent, world), { id, creator: account.name }).orderFid;
  });

  const find = takes(
    [
      ...['pageNumber', 'pageSize', 'date', 'time'],
      ...['dateType=CREATED', 'states', 'itemNums'],
      {
        orders: [
          'direction=DESC',
          'property=policy_promotion_create_time',
          'property=policy_discount_create_time',
          'property=promotion_quantity_create_time',
        ],
      },
      ...declared.asked,
    ] as const,
    ({ body, account }, world) => {
      const { pageNumber, pageSize, states = [], itemNums = [], expired = '' } = body as Fields;
      const [dateFrom, dateTo] = body.time ?? body.date;
      const wanted = String((body as Fields)[`${number}s`] ?? (body as Fields)[number] ?? '');
      const branches = (body as Fields).appliedBranchNums ?? (body as Fields)[own('AppliedBranch')];
      const today = stamp(world.clock()).slice(0, 10);
      const branchesOf = (document: Fields): number[] =>
        document[own('AppliedBranch')].map(({ branchNum }: Fields) => branchNum);
      const isAsked = (document: Fields): boolean =>
        finds(wanted, [document.orderFid]) &&
        (expired === '' || document[own('DateTo')] < today === expired) &&
        isIn(branches, branchesOf(document)) &&
        isIn(
          itemNums,
          document.details.map(({ posVariant }: Fields) => posVariant.itemNum),
        ) &&
        (worksAt(account, document.branchNum) || isIn(account.branchNums, branchesOf(document)));
      const paging = { offset: (pageNumber - 1) * pageSize, limit: pageSize };
      const rows = world.documents(name).find({ ...paging, dateFrom, dateTo, orderState: states.join(',') }, isAsked);
      return { content: rows.map(shown), totalElements: rows[0]?.totalCount ?? 0 };
    },
  );

  const onOne = (step: (documents: StoredDocuments, id: string, person: string) => unknown): Handler =>
    takes([number], ({ body, query, account }, world) => {
      const id = (body as Fields)[number] ?? (query as Fields)[number];
      return step(world.documents(name), id, account.name) ?? null;
    });

  return area({
    prefix: `/vireon-retail/quorix.retail.business.${object}.`,
    payload: 'result',
    snake: true,
    calls: {
      'POST page': find,
      'GET read': onOne((documents, id) => shown(documents.read(id))),
      'POST save': save,
      'POST audit': onOne((documents, id, person) => void documents.audit(id, person)),
      'POST cancel': onOne((documents, id) => void documents.void(id)),
      'POST delete': onOne((documents, id) => documents.remove(id)),
      'POST cancelbatch': takes([`${number}s`], ({ body }, world) => {
        const documents = world.documents(name);
        const numbers: string[] = (body as Fields)[`${number}s`];
        if (numbers.some((id) => documents.read(id).orderStateName !== 'AUDITED'))
          throw new Refusal('只有已审核的单据可以作废');
        for (const id of numbers) documents.void(id);
        return null;
      }),
      [`POST cancel${object}detail`]: takes([number, ...VARIANT], ({ body }, world) => {
        const { [number]: id, itemNum, itemGradeNum } = body as Fields;
        const document = world.documents(name).read(id);
        const isMeant = ({ posVariant }: Fields) =>
          posVariant.itemNum === itemNum && (posVariant.itemGradeNum ?? undefined) === (itemGradeNum ?? undefined);
        const line = document.details.find(isMeant);
        if (document.orderStateName !== 'AUDITED' || !line || line[own('DetailCancel')])
          throw new Refusal('该商品不能中止');
        const details = document.details.map((each: Fields) =>
          each === line ? { ...each, [own('DetailCancel')]: true } : each,
        );
        world.documents(name).note(id, { details });
        return null;
      }),
      // Head office may object to a promotion.
      'POST checkorder': onOne((documents, id) => ({
        check: !documents.read(id).objection,
        message: documents.read(id).objection ?? '',
      })),
    },
  });
}

export const tillPromotions = [
  promotions({
    name: 'promoteActivity',
    series: 'CX',
    right: '促销特价编辑',
    object: 'policypromotion',
    head: 'policyPromotion',
    number: 'policyPromotionNo',
    lines: 'policyPromotionDetails',
    fields: ['RepeatType', 'RepeatEnd', 'CardOnce', 'DisablePayDiscount', 'TotalLimit', 'MemberSpecialPrice'],
    lineFields: ['SpecialPrice', 'MemberSpecialPrice', 'BillLimit', 'TransferPrice', 'Cost'],
    others: ['type', 'supplierNums', 'supplierPolicyPromotions', 'policyPromotionCommonConfig'],
    asked: ['expired', 'policyPromotionNos', 'policyPromotionAppliedBranch'],
    categories: 'policyPromotionItemCategory',
    examples: [
      { type: 'SINGLE_PRICE', policyPromotionCommonConfig: { specialPriceWithDiscountCoupon: true, mark: 'A1' } },
      {
        type: 'CATEGORY_DISCOUNT',
        policyPromotionDiscount: 0.85,
        policyPromotionItemCategory: [{ posItemTypeCode: '010102', posItemTypeName: '梨' }],
        details: [],
      },
      { type: 'SINGLE_DISCOUNT', policyPromotionDiscount: 0.9 },
    ],
  }),
  promotions({
    name: 'amountOffer',
    series: 'CE',
    right: '超额折扣编辑',
    object: 'policydiscount',
    head: 'policyDiscount',
    number: 'policyDiscountNo',
    lines: 'policyDiscountDetails',
    fields: [
      ...['Name', 'Type', 'BillMoney', 'AssignedType', 'DiscountMoney'],
      ...['TotalDiscount', 'CardOnce', 'RepeatType', 'RepeatEnd'],
    ],
    lineFields: [],
    asked: ['policyDiscountNo', 'appliedBranchNums'],
    categories: 'policyDiscountAssignedCategory',
    examples: [
      {
        policyDiscountName: '满100打8折',
        policyDiscountType: 'DISCOUNT',
        policyDiscountBillMoney: 100,
        policyDiscountDiscount: 0.8,
        policyDiscountAssignedType: 'ITEM',
      },
    ],
  }),
  promotions({
    name: 'quantityOffer',
    series: 'CL',
    right: '超量特价编辑',
    object: 'policypromotionquantity',
    head: 'promotionQuantity',
    number: 'promotionQuantityNo',
    lines: 'policyPromotionQuantityDetails',
    sentLines: ['singleDetails', 'scopeDetails', 'evenDetails', 'ladderDetails'],
    fields: ['Type', 'PriceType', 'ScopeType', 'MinAmount', 'Append', 'LadderSpecialPrice', 'Ladder'],
    lineFields: ['SpecialPrice', 'MinAmount', 'LadderPrice1', 'LadderPrice2', 'LadderPrice3'],
    others: ['supplierNums', 'supplierPolicyPromotions'],
    asked: ['promotionQuantityNo', 'appliedBranchNums'],
    categories: 'promotionQuantityItemCategory',
    examples: [
      {
        promotionQuantityType: 'SINGLE',
        promotionQuantityPriceType: 'PRICE',
        promotionQuantityScopeType: 'ITEM',
      },
    ],
  }),
];
