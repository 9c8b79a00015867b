import { lineUseMoney } from '#/services/documents/lineMoney';
import { omit, pick } from '#/services/http/pick';
import { sum } from '#/services/numbers/round';
import { answers, area, type Handler, takes } from '../area';
import { changeStock } from '../changeStock';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { inRegions } from '../seed/documents';
import { oneUnit, soldBefore } from '../wholesaleLine';
import type { World } from '../world';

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
  header(random, sample) {
    const { details, storehouseNum: _, ...sale } = soldBefore(random, sample);
    return {
      ...sale,
      orderType: '退货申请',
      orderReason: random.pick(['货品损坏', '少发']),
      details: details.slice(0, random.between(1, 3)).map((line) => ({
        ...oneUnit(line),
        itemAuditUseQty: 1,
        itemAuditQty: line.itemUseRate,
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
    ...['branchNum', 'itemNum', 'itemCode', 'itemName', 'itemSpec', 'itemUseUnit', 'itemUseRate', 'itemUseQty'],
    ...['itemUsePrice', 'itemUnit', 'itemQty', 'itemPrice', 'itemAssistUnit', 'itemMemo', 'itemLotNumber'],
    ...['itemProductingDate', 'itemPresentUnit', 'itemPresentQty', 'itemPresentUseQty', 'innerOrderRefundImages'],
  ],
  filters: {
    clientFid: true,
    regionNums: inRegions,
    innerOrderReason: ({ orderReason }, name) => orderReason === name,
  },
});

/** Adds up the approved lines, each in cents. */
const approvedMoney = (details: Fields[]): number =>
  sum(
    details.map(({ itemAuditQty: itemQty, itemAuditUseQty: itemUseQty, itemAuditUseRate, itemUseRate, itemUsePrice }) =>
      lineUseMoney({ itemQty, itemUseQty, itemUseRate: itemAuditUseRate || itemUseRate, itemUsePrice }),
    ),
  );

/** The fields of an application in a list. Its approved money is added. */
const ROW = ['innerOrderFid', 'clientName', 'state', 'innerOrderType', 'innerOrderCreateTime', 'innerOrderTotalMoney'];
const find = takes(applications.find.fields, ({ headers, ...incoming }, world) => {
  // Staff name their branch in the header only.
  const branchNum = incoming.account.clientFid ? undefined : headers['x-branch-nums'];
  const asked = { ...incoming, headers, body: { ...incoming.body, branchNum } };
  return applications.find(asked, world).map((order) => {
    const { details } = world.documents('afterSales').read(order.innerOrderFid);
    return { ...pick(order, ROW), innerOrderAuditTotalMoney: approvedMoney(details) };
  });
});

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

/** Adds the approved goods to the stock, and their money to the client's account. */
const takeIn = ({ innerOrderFid }: Fields, world: World, { storehouseNum }: Fields): void => {
  const { orderFid, clientFid, details } = world.documents('afterSales').read(innerOrderFid);
  const approved = details.map((line: Fields) => ({ ...line, itemQty: line.itemAuditQty }));
  changeStock(world, { storehouseNum, details: approved }, (there, qty) => there + qty);
  world.payments.enter('售后申请单', { orderFid, clientFid }, approvedMoney(details));
};

/** The whole record as it was read, with any fields in its lines. */
const WHOLE = [
  ...applications.save.fields.filter((field) => typeof field === 'string'),
  ...['whsInnerOrderDetails', 'innerOrderApproveMemo', 'innerOrderApproveTime'],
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
