import { area, type Handler, type Incoming, Refusal } from '../area';
import { documentSteps } from '../documentSteps';
import type { Fields } from '../documents';
import { checkStock } from '../stockCheck';
import type { World } from '../world';
import { storeUser } from './center';
import { goodsLookups } from './goods';
import { olderLocks } from './locks';
import { readNotice } from './messages';
import { kitOf } from './requests';

const books = documentSteps('wholesale');
const sales = documentSteps('sale');
const returns = documentSteps('saleReturn');
const afterSales = documentSteps('afterSales');

/** Sales and returns are answered under both names of their number. */
const numbered =
  (step: (incoming: Incoming, world: World) => Fields, key: string) => (incoming: Incoming, world: World) => {
    const saved = step(incoming, world);
    return { ...saved, orderFid: saved[key] };
  };

/** Approved quantities of each line, for good. */
const approved = ({ details }: Fields, sent: Fields): Fields => ({
  orderApproveMemo: sent.memo,
  details: details.map((line: Fields) => ({
    ...line,
    ...sent.details?.find(({ orderDetailNum }: Fields) => orderDetailNum === line.orderDetailNum),
  })),
});

const readApplication: Handler = ({ query, ...incoming }, world) =>
  afterSales.read({ ...incoming, query: {}, params: { id: query.whsInnerOrderFid! } }, world);

/** The page that a client reads about a goods. */
const itemPage: Handler = ({ query }, world) => {
  const item = world.goods.find(({ itemNum }) => itemNum === Number(query.itemNum));
  return { itemDetailContext: `<p>${item?.itemName ?? ''}</p>` };
};

export const wholesale = area({
  prefix: '/vireon-whs/quorix.whs.app.',
  payload: 'result',
  snake: true,
  calls: {
    'POST login': ({ account }, world) => {
      const client = world.clients.find(({ clientFid }) => clientFid === account.clientFid);
      if (!client) throw new Refusal('该用户没有批发客户');
      return {
        ...storeUser(account, world),
        ...world.branches.find(({ branchNum }) => branchNum === client.branchNum),
        ...client,
        userType: 'WHOLESALEUSER',
        privileges: ['批发销售价查看', '售后申请编辑', '账户余额查看', '中止编辑'],
        whsClientList: [{ clientFid: client.clientFid }],
        wholesaleParam: { isWholeSaller: false },
        wholesaleBookDefaultState: '制单',
      };
    },
    'GET chaindelivery.find': () => ({ wholesaleDay: 1, wholesaleTime: 30, wholesaleBookIntegerOnly: true }),
    'POST client.getchild': ({ body }, world) =>
      world.clients.filter(
        (client) => 'clientParentFid' in client && body.parentClientFids.includes(client.clientParentFid),
      ),
    'POST item.findshort.queryfield': goodsLookups.byText,
    'POST item.findshort.barcodev2': goodsLookups.byBarcode,
    'POST item.findshort.itemcategorycode': goodsLookups.byCategory,
    'POST item.aftersales.application.query': (incoming, world) =>
      (goodsLookups.byText(incoming, world) as Fields[]).filter(({ noAllowReturn }) => !noAllowReturn),
    'GET item.readdetail': itemPage,
    'GET wholesaleitem.findtype': (_, world) => world.categories,
    'GET storehouse.find': ({ query }, world) =>
      world.storehouses.filter(({ branchNum }) => branchNum === Number(query.branchNum)),
    'GET singleparams.find': () => [{ itemLabelNum: 1, paramName: '当季' }],
    'GET innerreasons.find': () => [
      { reasonCode: '1', reasonName: '货品损坏' },
      { reasonCode: '2', reasonName: '少发' },
    ],
    'POST wholesalebook.find': books.find,
    'POST wholesalebook.findone': books.read,
    'POST wholesalebook.saveoraudit': books.save,
    'POST wholesalebook.check': ({ body }) => {
      if (!body.details?.length) throw new Refusal('单据没有商品，不能保存');
      return {};
    },
    'POST wholesalebook.checkorder': ({ body }, world) => checkStock(body.requestOrderCheckItems, body, world),
    'POST wholesaleorder.find': sales.find,
    'POST wholesaleorder.findone': sales.read,
    'POST wholesaleorder.saveoraudit': numbered(sales.save, 'wholesaleOrderFid'),
    'POST wholesaleorder.print': (_, { url }) => `${url}/prints/sale.pdf`,
    'POST wholesalereturn.find': returns.find,
    'GET wholesalereturn.findone': returns.read,
    'POST wholesalereturn.saveoraudit': numbered(returns.save, 'wholesaleReturnFid'),
    'POST wholesalereturn.delete': returns.remove,
    'POST wholesalereturn.print': (_, { url }) => `${url}/prints/return.pdf`,
    'POST whsinnerorder.find': afterSales.find,
    'GET whsinnerorder.findone': readApplication,
    'POST whsinnerorder.saveorupdate': afterSales.save,
    'POST whsinnerorder.saveandaudit': ({ body, ...incoming }, world) =>
      afterSales.save({ ...incoming, body: { ...body, isAudit: true } }, world),
    'POST whsinnerorder.update': afterSales.move('audited', 'audited', approved),
    'POST whsinnerorder.execute': afterSales.move('audited', 'approved', approved),
    'POST whsinnerorder.reject': afterSales.move('audited', 'rejected', approved),
    'POST whsinnerorder.delete': afterSales.remove,
    'GET item.findfather': ({ query }, world) => kitOf(world, Number(query.itemNum)),
    'POST user.update': ({ body, account }) => {
      account.name = body.userName;
    },
    'POST user.password.update': ({ body, account }) => {
      if (body.oldPassWord !== account.password) throw new Refusal('原密码错误');
      account.password = body.newPassWord;
    },
    'GET client.money.read': () => ({ clientMoney: 1280.5, clientCreditLimit: 5000, fixedFreight: 0, type: '' }),
    'GET client.balance.read': () => ({ clientMoney: 1280.5 }),
    'GET clientrequest.find': () => [{ clientRequestTimeFoodId: 1, clientRequestTimeFoodName: '早市' }],
    'GET paymenttype.find': () => ['现金', '转账', '赊账'].map((paymentTypeName) => ({ paymentTypeName })),
    'POST order.lock': olderLocks.hold,
    'POST order.releaselock': olderLocks.release,
    'GET customapp.find': () => [],
    'GET branchresource.read': ({ query }, world) => ({ key: query.key, value: world.kept.get(query.key!) }),
    'POST weblog.save': () => null,
    'POST centernotice.find': (_, world) => world.notices,
    'GET centernotice.read': readNotice,
    'POST centernotice.markread': () => null,
  },
});
