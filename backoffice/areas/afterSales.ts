import { omit, pick } from '#/services/http/pick';
import { answers, area, type Handler, takes } from '../area';
import { changeStock } from '../changeStock';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { inRegions } from '../seed/documents';
import type { World } from '../world';

/** The type of goods that can't be sent back, such as a delivery. */
const SERVICE = 5;

const applications = documentKind('afterSales', {
  series: 'SH',
  states: {
    making: [1, '制单'],
    audited: [3, '待批复'],
    approved: [7, '批复通过'],
    rejected: [19, '批复不通过'],
  },
  ends: ['approved', 'rejected'],
  branches: ['branchNum'],
  trade: 'Wholesale',
  // A client complains about a part of what it has bought.
  header({ pick, between }, { date, world }) {
    const sales = world.documents('sale');
    const sold = sales.find({ orderState: '审核', dateTo: `${date()} 08:12:30`, limit: 60 });
    const { details, ...sale } = sales.read(pick(sold).orderFid);
    const comesBack = ({ itemNum }: Fields) =>
      world.goods.some((item) => item.itemNum === itemNum && item.itemType !== SERVICE && !item.noAllowReturn);
    return {
      branchNum: sale.branchNum,
      clientFid: sale.clientFid,
      orderSeller: sale.orderSeller,
      wholesaleOrderFid: sale.orderFid,
      orderType: '退货申请',
      orderReason: pick(['货品损坏', '少发']),
      details: details
        .filter(comesBack)
        .slice(0, between(1, 3))
        .map((line: Fields) => ({
          ...returned(line, 1),
          itemLotNumber: '',
          wholesaleOrderQty: line.itemQty,
        })),
    };
  },
  wire: {
    head: 'innerOrder',
    line: 'innerOrderDetail',
    lines: 'whsInnerOrderDetails',
    names: { totalMoney: 'allMoney' },
  },
  fields: ['clientFid', 'clientName', 'orderType', 'orderReason', 'orderReasonCode', 'wholesaleOrderFid', 'images'],
  lines: [
    'branchNum',
    'itemNum',
    'itemCode',
    'itemName',
    'itemSpec',
    'itemUseUnit',
    'itemUseRate',
    'itemUseQty',
    'itemUsePrice',
    'itemUnit',
    'itemQty',
    'itemPrice',
    'itemAssistUnit',
    'itemMemo',
    'itemLotNumber',
    'itemProductingDate',
    'itemPresentUnit',
    'itemPresentQty',
    'itemPresentUseQty',
    'innerOrderRefundImages',
  ],
  filters: {
    clientFid: true,
    regionNums: inRegions,
    innerOrderReason: ({ orderReason }, name) => orderReason === name,
  },
});

const returned = (line: Fields, itemUseQty: number): Fields => {
  const itemQty = itemUseQty * line.itemUseRate;
  const itemMoney = itemUseQty * line.itemUsePrice;
  return { ...line, itemUseQty, itemQty, itemMoney, itemAuditUseQty: itemUseQty, itemAuditQty: itemQty };
};

/** The fields of an application in a list. Its approved money is added. */
const ROW = ['innerOrderFid', 'clientName', 'state', 'innerOrderType', 'innerOrderCreateTime', 'innerOrderTotalMoney'];
const find = takes(applications.find.fields, (incoming, world) =>
  applications.find(incoming, world).map((order) => {
    const { details } = world.documents('afterSales').read(order.innerOrderFid);
    const money = details.reduce(
      (sum: number, line: Fields) => sum + (line.itemAuditUseQty ?? 0) * line.itemUsePrice,
      0,
    );
    return { ...pick(order, ROW), innerOrderAuditTotalMoney: Math.round(money * 100) / 100 };
  }),
);

/** Photos are sent by their numbers, and answered with their addresses. */
const withPhotos = (line: Fields, { pictures }: World): Fields => ({
  ...line,
  innerOrderRefundImages: line.innerOrderRefundImages?.map(({ itemNum, ossObjectFid }: Fields) => ({
    itemNum,
    ossObjectFid,
    ossObjectUrl: pictures.find(({ systemImageId }) => systemImageId === Number(ossObjectFid))?.systemImageUrl,
  })),
});

/** Adds fields to the body of a step. */
const completed = (
  step: Handler<Fields>,
  complete: (body: Fields, world: World) => Fields,
  follow: (saved: Fields, world: World, body: Fields) => void = () => {},
): Handler<Fields> =>
  takes(step.fields ?? [], (incoming, world) => {
    const sent: Fields = incoming.body;
    const whsInnerOrderDetails = sent.whsInnerOrderDetails?.map((line: Fields) => withPhotos(line, world));
    const body = complete({ ...sent, whsInnerOrderDetails }, world);
    const saved = step({ ...incoming, body }, world);
    follow(saved, world, body);
    return saved;
  });

/** Adds the sold quantity of each product. Nothing is approved until head office decides. */
function withSold({ whsInnerOrderDetails = [], ...body }: Fields, world: World): Fields {
  const sold: Fields[] = body.wholesaleOrderFid ? world.documents('sale').read(body.wholesaleOrderFid).details : [];
  const soldOf = (itemNum: number) =>
    sold.filter((line) => line.itemNum === itemNum).reduce((total, { itemQty }) => total + itemQty, 0);
  return {
    ...body,
    whsInnerOrderDetails: whsInnerOrderDetails.map((line: Fields) => ({
      ...line,
      wholesaleOrderQty: soldOf(line.itemNum),
    })),
  };
}

const save = completed(applications.save, withSold, (_, world, { wholesaleOrderFid }) => {
  if (wholesaleOrderFid)
    world.documents('sale').move(wholesaleOrderFid, 'audited', 'audited', { generatedInnerOrder: true });
});

/** The fields of a stored application that a reading doesn't return. Pictures are read apart. */
const OWN = [
  ...['innerOrderSeller', 'innerOrderAuditor', 'innerOrderAuditTime', 'innerOrderTotalMoney', 'images'],
  ...['branchName', 'innerOrderState', 'innerOrderStateName'],
];
const read = answers(applications.read, (order) => ({
  ...omit(order, OWN),
  whsInnerOrderDetails: order.whsInnerOrderDetails.map((line: Fields) => ({
    ...omit(line, ['itemType', 'innerOrderDetailCategoryCode']),
    posItem: line.posItem && pick(line.posItem, ['itemCategoryCode']),
  })),
}));

/** Lines are sent by number, and returned with all fields. */
const answered = ({ details }: Fields, sent: Fields): Fields => ({
  orderApproveMemo: sent.memo ?? sent.orderApproveMemo,
  orderApproveTime: sent.orderApproveTime,
  details: details.map((line: Fields) => ({
    ...line,
    ...sent.details?.find(({ orderDetailNum }: Fields) => orderDetailNum === line.orderDetailNum),
  })),
});
const ANSWER = ['memo', 'storehouseNum', 'whsInnerOrderDetails'];
const withoutReply = (step: Handler) => answers(step, () => undefined);
const answer = (to: string, follow?: Parameters<typeof completed>[2]) =>
  withoutReply(
    completed(
      applications.move('audited', to, answered, ANSWER),
      (body, world) => ({ ...body, innerOrderApproveTime: world.time() }),
      follow,
    ),
  );

/** Adds the approved goods to the stock. */
const takeIn = ({ whsInnerOrderDetails }: Fields, world: World, { storehouseNum }: Fields): void => {
  const details = whsInnerOrderDetails.map(({ itemNum, innerOrderDetailAuditQty: itemQty }: Fields) => ({
    itemNum,
    itemQty,
  }));
  changeStock(world, { storehouseNum, details }, (there, qty) => there + qty);
};

/** The whole record as it was read, with any fields in its lines. */
const WHOLE = [
  ...applications.save.fields.filter((field) => typeof field === 'string'),
  ...['whsInnerOrderDetails', 'innerOrderSeller', 'innerOrderApproveMemo', 'innerOrderApproveTime'],
];

/** Complaints of clients, and the answers to them. */
export const afterSales = area({
  prefix: '/vireon-whs/quorix.whs.app.whsinnerorder.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': find,
    'GET findone': takes(['whsInnerOrderFid'], ({ query, ...incoming }, world) =>
      read({ ...incoming, query: {}, params: { id: query.whsInnerOrderFid! } }, world),
    ),
    'POST saveorupdate': answers(save, ({ innerOrderFid }) => ({ innerOrderFid })),
    'POST delete': applications.remove,
    'POST update': withoutReply(completed(applications.move('audited', 'audited', answered, WHOLE), (body) => body)),
    'POST execute': answer('approved', takeIn),
    'POST reject': answer('rejected'),
  },
});
