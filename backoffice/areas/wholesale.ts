import { area, type Handler, Refusal } from '../area';
import { storeUser } from './center';
import { goodsLookups } from './goods';
import { olderLocks } from './locks';
import { readNotice } from './messages';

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
    'POST item.aftersales.application.query': goodsLookups.byText,
    'GET item.readdetail': itemPage,
    'GET itemdetail.read': itemPage,
    'GET wholesaleitem.findtype': (_, world) => world.categories,
    'GET storehouse.find': ({ query }, world) =>
      world.storehouses.filter(({ branchNum }) => branchNum === Number(query.branchNum)),
    'GET singleparams.find': () => [{ itemLabelNum: 1, paramName: '当季' }],
    'GET innerreasons.find': () => [
      { reasonCode: '1', reasonName: '货品损坏' },
      { reasonCode: '2', reasonName: '少发' },
    ],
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
