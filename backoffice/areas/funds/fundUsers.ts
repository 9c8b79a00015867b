import { area, takes } from '../../area';
import { enterUnit, payerOf } from '../../payers';
import { fundRights } from '../../seed/privileges';

const group = { group_id: 301, group_name: '鲜果汇资金组织', settle_type: 'CENTER' };

export const fundUsers = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'POST group.change': takes(
      ['out_app_type', 'out_app_id', 'out_unit_id', 'branch_id', 'partner_id'],
      ({ body, account }, world) => {
        enterUnit(account, world, body);
        return { ...group, unit_id: payerOf(account, world).parties.dst_unit_id };
      },
    ),
    'GET group.current.read': () => group,
    'GET authority.find': ({ account }) => account.fundRights ?? fundRights,
    'GET notification.state.read': takes(
      ['notify_type'],
      ({ query }, world) => world.kept.get(`fund/${query.notify_type}`) ?? true,
    ),
    'POST notification.state.save': takes(
      ['notify_type'],
      ({ body }, world) => void world.kept.set(`fund/${body.notify_type}`, true),
    ),
    'POST notification.state.delete': takes(
      ['notify_type'],
      ({ body }, world) => void world.kept.set(`fund/${body.notify_type}`, false),
    ),
  },
});
