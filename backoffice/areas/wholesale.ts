import { pick } from '#/services/http/pick';
import { answers, area, type Handler, Refusal, takes } from '../area';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { GOODS_QUERY } from '../goodsQuery';
import { clientPayer } from '../payers';
import { printAddress } from '../prints';
import { toClient } from '../seed/documents';
import { CHECKED_STOCK, checkStock } from '../stockCheck';
import { OF_SALES, soldMoney, withFreight } from '../wholesaleLine';
import type { World } from '../world';
import { checkPassword, storeUser } from './center';
import { keepBeyond } from './funds/advanceReceipts';
import { askForEarlier } from './funds/earlierOrders';
import { categoriesWith, goodsFinders } from './goods';
import { olderLocks } from './locks';
import { readNotice } from './messages';
import { kitOf } from './requests';

const HEAD = [
  'branchNum',
  'clientFid',
  'clientName',
  'state',
  'storehouseNum',
  'storehouseName',
  ...['Fid', 'Auditor', 'Creator', 'Seller', 'AuditTime', 'CreateTime', 'Memo', 'SaleState', 'TotalMoney'].map(
    (name) => `wholesaleBook${name}`,
  ),
  'wholesaleBookPurchaseDate',
  'wholesaleBookEnablePayConfirm',
  'wholesaleBookPostFee',
];
/** The fields of an order in a list, which tells neither how nor how much was paid. */
const LISTED = [
  ...HEAD,
  'existOrderMemo',
  'wholesaleBookSettlementState',
  'wholesaleBookAllMoney',
  'wholesaleBookAllCount',
];

/** A void order has no state of settlement. */
const NOTHING_DUE = { orderSettlementState: undefined };

const books = documentKind('wholesale', {
  series: 'WB',
  rights: { make: '批发订单制单', audit: '批发订单审核', void: '批发订单中止' },
  states: { making: [1, '制单'], audited: [3, '审核'], void: [7, '作废'] },
  branches: ['branchNum'],
  trade: 'Wholesale',
  row: LISTED,
  leaves: true,
  header({ pick }, sample) {
    const ofSale = { ...toClient(pick, sample), deadline: `${sample.date(2)} 00:00:00` };
    if (sample.waits) return { ...ofSale, orderSaleState: '未收货', orderSettlementState: 0 };
    const [sent, paid] = [pick(['未收货', '部分发货', '发货完成']), pick([0, 1, 2])];
    return {
      ...ofSale,
      // Nobody waits long after the day of delivery, nor a whole week for the money.
      orderSaleState: sent === '未收货' && sample.days > 3 ? '发货完成' : sent,
      orderSettlementState: sample.days > 6 ? 2 : paid,
    };
  },
  // In a partial delivery only the first line was sent.
  line: ({ itemQty }, { header: { orderSaleState }, index }) => ({
    itemSaleQty: orderSaleState === '发货完成' || (orderSaleState === '部分发货' && !index) ? itemQty : 0,
  }),
  whole: ({ orderSettlementState, orderTotalMoney }) =>
    orderSettlementState === 2
      ? { orderPayMoney: orderTotalMoney, orderPayType: '在线支付', orderEnablePayConfirm: true }
      : {},
  voided: ({ details }) => ({
    ...NOTHING_DUE,
    orderSaleState: '未收货',
    orderPayMoney: undefined,
    orderPayType: undefined,
    orderEnablePayConfirm: undefined,
    details: details.map((line: Fields) => ({ ...line, itemSaleQty: 0 })),
  }),
  wire: {
    head: 'wholesaleBook',
    line: 'bookDetail',
    lines: 'wholesaleBookDetails',
    names: {
      ...Object.fromEntries(['Unit', 'Code', 'Spec', 'Name'].map((name) => [`item${name}`, `bookDetailItem${name}`])),
      deadline: 'wholesaleBookPurchaseDate',
      innerNo: 'wholesaleBookInnerNo',
      totalMoney: 'wholesaleBookAllMoney',
      totalCount: 'wholesaleBookAllCount',
    },
  },
  fields: [
    ...['clientFid', 'orderSeller', 'regionNum', 'deadline', 'innerNo', 'fromClient'],
    ...['clientRequestTimeFoodId', 'wholesaleBookPostFee', 'wholesaleBookPayMoney'],
    ...['wholesaleBookPayType', 'wholesaleBookTransferFrom', 'wholesaleBookTransferTo'],
  ],
  filters: {
    ...OF_SALES,
    bookOrderState: ({ orderStateName }, name) => orderStateName === name,
    enablePayConfirm: ({ orderEnablePayConfirm = false }, wanted) => String(orderEnablePayConfirm) === String(wanted),
  },
  reads: ['queryFilter'],
  after: askForEarlier,
});

/** The fields of a whole order. Only lists have its state of settlement. */
const WHOLE = [
  ...HEAD,
  'employeeNum',
  'regionNum',
  'clientGradePriceType',
  'expectDeliverTime',
  'clientRequestTimeFoodId',
  'enableClientRequestTimeFoodId',
  ...['Payer', 'PayTime', 'PayMoney', 'PayType', 'TransferFrom', 'TransferTo', 'InnerNo', 'Details'].map(
    (name) => `wholesaleBook${name}`,
  ),
  'posClientReturnDto',
];
const LINE = [
  ...['itemNum', 'itemGradeNum', 'itemPinyin', 'itemBarcodes', 'itemBarcode', 'itemCostMode'],
  ...[
    ...['Num', 'ItemCode', 'ItemSpec', 'ItemName', 'ItemUnit', 'Qty', 'Price', 'Money', 'Memo', 'StdPrice', 'Ordinal'],
    ...['UseQty', 'UsePrice', 'UseRate', 'UseUnit', 'AssistUnit', 'SaleQty', 'SaleUseQty', 'InventoryQty'],
    ...['PresentQty', 'PresentUseQty', 'PresentUnit', 'PolicyPrice'],
  ].map((name) => `bookDetail${name}`),
  'wholesaleBookDiscountAmount',
];
/** The client that pays the prices of the day on which its orders are sold. All others pay what they have ordered for. */
const AT_PRICES_OF_THE_DAY = 'C003';

const readBook = answers(books.read, (order) => ({
  ...pick(order, WHOLE),
  clientGradePriceType: order.clientGradePriceType ?? Number(order.clientFid !== AT_PRICES_OF_THE_DAY),
  wholesaleBookDetails: order.wholesaleBookDetails.map((line: Fields) => ({
    ...pick(line, LINE),
    posItem: line.posItem && pick(line.posItem, ['itemCategoryCode']),
  })),
}));

const save = takes(books.save.fields, (incoming, world) => {
  const { account } = incoming;
  const { wholesaleBookFid: orderFid } = books.save(incoming, world);
  const order = world.documents('wholesale').read(orderFid);
  if (!order.orderSaleState)
    world.documents('wholesale').note(orderFid, { orderSaleState: '未收货', orderSettlementState: 0 });
  if (order.state.stateCode === 3) keepBeyond(world, order, withFreight(order, order.orderTotalMoney), account.name);
  return { orderFid };
});

/** Closes an order, which then needs only the money for the sold goods. It can't be paid any more. */
const givingUp = (step: Handler<Fields | void>) =>
  takes(step.fields ?? [], (incoming, world) => {
    const { wholesaleBookFid } = incoming.body;
    const order = world.documents('wholesale').read(wholesaleBookFid);
    const waiting = world.payments.waitingFor(wholesaleBookFid);
    if (waiting?.pay_state === 'PAYING') throw new Refusal('订单正在付款，请稍后再试');
    step(incoming, world);
    if (waiting) world.payments.void(waiting.id);
    world.documents('wholesale').note(wholesaleBookFid, NOTHING_DUE);
    keepBeyond(world, order, soldMoney(order), incoming.account.name);
  });

/** The goods that a morning order may not contain: services and flour. */
const outsideTemplate = (lines: Fields[], { goods }: World) =>
  goods
    .filter(
      ({ itemNum, itemCategoryCode }) => itemCategoryCode === '10' && lines.some((line) => line.itemNum === itemNum),
    )
    .map(({ itemNum, itemName }) => ({ itemNum, itemName }));

/** The web page about a product for clients. */
const itemPage = takes(['itemNum'], ({ query }, world) => {
  const item = world.goods.find(({ itemNum }) => itemNum === Number(query.itemNum));
  return { itemDetailContext: `<p>${item?.itemName ?? ''}</p>` };
});

export const wholesale = area({
  prefix: '/vireon-whs/quorix.whs.app.',
  payload: 'result',
  snake: true,
  calls: {
    'POST login': takes(['bookCode', 'type', 'token', 'appInfo', 'timestamp'], ({ account }, world) => {
      const client = world.clients.find(({ clientFid }) => clientFid === account.clientFid);
      if (!client) throw new Refusal('该用户没有批发客户');
      const seller = world.branches.filter(({ branchNum }) => branchNum === client.branchNum);
      return {
        ...storeUser(account, world),
        ...seller[0],
        branchs: seller,
        ...client,
        employeeName: client.clientEmployeeName,
        userType: 'WHOLESALEUSER',
        privileges: ['批发销售价查看', '售后申请编辑', '账户余额查看', '中止编辑'],
        whsClientList: [{ clientFid: client.clientFid }],
        wholesaleParam: { isWholeSaller: false },
        wholesaleBookDefaultState: '制单',
      };
    }),
    'GET chaindelivery.find': () => ({
      wholesaleDay: 1,
      wholesaleTime: 30,
      requestTransferDay: 1,
      wholesaleBookIntegerOnly: true,
    }),
    'POST item.findshort.queryfield': goodsFinders.byText,
    'POST item.findshort.barcodev2': goodsFinders.byBarcode,
    'POST item.findshort.itemcategorycode': goodsFinders.byCategory,
    'POST item.aftersales.application.query': takes(GOODS_QUERY, (incoming, world) =>
      (goodsFinders.byText(incoming, world) as Fields[]).filter(
        ({ itemNum }) => !world.goods.find((item) => item.itemNum === itemNum)?.noAllowReturn,
      ),
    ),
    'GET item.readdetail': itemPage,
    'GET wholesaleitem.findtype': takes(
      [
        ...['branchNum', 'clientFid', 'itemDepartment', 'filterType', 'filterItemTypeQuery'],
        ...['filterInverytoryAmountZero', 'queryOnlyNew', 'clientRequestTimeFoodId', 'showCategoryNew'],
      ] as const,
      ({ query }, world) => {
        const found = categoriesWith(query, world).map(({ categorySequence: _, ...category }) => category);
        const hasNew = query.showCategoryNew && world.goods.some(({ newItem }) => newItem);
        return hasNew ? [{ categoryCode: '_new_', categoryName: '新品' }, ...found] : found;
      },
    ),
    'GET storehouse.find': takes(['branchNum', 'orderUserCheck=true'], ({ query }, world) =>
      world.storehouses
        .filter(({ branchNum }) => branchNum === Number(query.branchNum))
        .map(({ storehouseNum, storehouseName, storehouseActived, storehouseEnableStorage }) => ({
          storehouseNum,
          storehouseName,
          storehouseActived,
          storehouseWholesaleTag: storehouseEnableStorage,
        })),
    ),
    'GET innerreasons.find': () => [
      { reasonCode: '1', reasonName: '货品损坏' },
      { reasonCode: '2', reasonName: '少发' },
    ],
    'POST wholesalebook.find': books.find,
    'POST wholesalebook.findone': readBook,
    'POST wholesalebook.saveoraudit': save,
    'POST wholesalebook.void': givingUp(books.void),
    'POST wholesalebook.delete': givingUp(books.remove),
    'POST wholesalebook.confirmpay': answers(
      books.move('audited', 'audited', (_, __, { name }) => ({ orderEnablePayConfirm: true, orderPayer: name })),
      () => undefined,
    ),
    'POST wholesalebook.print': takes(['orderFids', 'reportId', 'withPosImage'], ({ body }, world) =>
      printAddress(world, 'wholesale-book', body.orderFids),
    ),
    'POST wholesalebook.check': takes(books.save.fields, ({ body }) => {
      if (!body.details?.length) throw new Refusal('单据没有商品，不能保存');
      return {};
    }),
    'POST wholesalebook.checkorder': takes(
      ['fromClient', 'clientFid', 'clientRequestTimeFoodId', ...CHECKED_STOCK],
      ({ body }, world) => {
        const outside = body.clientRequestTimeFoodId ? outsideTemplate(body.requestOrderCheckItems, world) : [];
        return outside.length
          ? { checkType: '订货模板校验失败', itemNums: outside }
          : // Checks the stock of all storehouses, as the goods list shows it.
            checkStock(body.requestOrderCheckItems, { branchNum: body.branchNum }, world);
      },
    ),
    'GET item.findfather': takes(['itemNum'], ({ query }, world) => kitOf(world, Number(query.itemNum))),
    'POST user.update': takes(['userName', 'userId', 'userPhone'], ({ body, account }) => {
      account.name = body.userName;
    }),
    'POST user.password.update': takes(
      ['oldPassWord', 'newPassWord', 'isappUser', 'wholesaleUserId'],
      ({ body, account }) => {
        if (body.oldPassWord !== account.password) throw new Refusal('原密码错误');
        checkPassword(body.newPassWord);
        account.password = body.newPassWord;
      },
    ),
    // The least price of a product is its cost.
    'GET item.minprice.find': takes(['itemNum', 'clientFid', 'branchNum', 'storehouseNum'], ({ query }, world) =>
      world.goods
        .filter(({ itemNum }) => itemNum === Number(query.itemNum))
        .map(({ itemCostPrice }) => ({ minPrice: itemCostPrice })),
    ),
    'GET client.money.read': takes(['branchNum', 'clientFid'], ({ query, account }, world) => ({
      clientMoney: world.payments.balancesOf(clientPayer(account, query, world).parties).商品!.amount,
      // Clients pay once a week.
      clientCreditLimit: 30_000,
      fixedFreight: 0,
      type: '',
    })),
    'GET clientrequest.find': takes(['clientId'], () => [
      { clientRequestTimeFoodId: 1, requestTimeName: '早市' },
      { clientRequestTimeFoodId: 2, requestTimeName: '晚市' },
    ]),
    'GET paymenttype.find': () => ['现金', '转账', '赊账'].map((paymentTypeName) => ({ paymentTypeName })),
    'POST order.lock': olderLocks.hold,
    'POST order.releaselock': olderLocks.release,
    'GET customapp.find': takes(['customAppType'], () => []),
    'GET branchresource.read': takes(['key', 'branchNum'], ({ query }, world) => ({
      key: query.key,
      value: world.kept.get(query.key!),
    })),
    'POST weblog.save': takes(
      ['companyRoleDTOList', 'action', 'module', 'memo', 'system', 'wholesaleUserNum'],
      () => null,
    ),
    'GET centernotice.read': readNotice,
    'POST centernotice.markread': takes(['noticeIds', 'userId'], () => null),
  },
});
