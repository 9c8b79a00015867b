import { area, Refusal } from '../area';
import { storeUser } from './center';
import { goodsLookups } from './goods';
import { readNotice } from './messages';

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
    'GET customapp.find': () => [],
    'GET branchresource.read': ({ query }, world) => ({ key: query.key, value: world.kept.get(query.key!) }),
    'POST weblog.save': () => null,
    'GET itemdetail.read': ({ query }, world) => ({
      itemDetailContext: `<p>${world.goods.find(({ itemNum }) => itemNum === Number(query.itemNum))?.itemName ?? ''}</p>`,
    }),
    'GET centernotice.read': readNotice,
    'POST centernotice.markread': () => null,
  },
});
