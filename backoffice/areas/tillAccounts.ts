import { area, numberedPage, Refusal, takes } from '../area';
import { CASHIERS } from '../bill';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';

const roles = [
  { systemRoleNum: 1, systemRoleName: '收银员', systemRoleAppliedBranchNum: [], systemRoleBranchRegionBranchNums: [] },
  { systemRoleNum: 2, systemRoleName: '收银组长', systemRoleAppliedBranchNum: [11, 12] },
  { systemRoleNum: 3, systemRoleName: '总部收银', systemRoleAppliedBranchNum: [99] },
];

const account = (appUserNum: number, appUserName: string, branchNum: number): Fields => ({
  appUserNum,
  appUserCode: `S${branchNum}-${appUserNum}`,
  appUserName,
  appUserPassword: 'demo1234',
  branchNum,
  systemRoleNum: 1,
  branchGroupNums: [1],
  appUserEnable: true,
  appUserAuthorizeCard: '',
  userMaxDiscount: 0,
  userMaxDiscountRate: 0.9,
  appUserMaxHandDiscount: 0.8,
  userMaxOrderNumber: 5,
  touchPosuser: true,
});

/** The accounts of cashiers, with their passwords. 小林 takes turns at the till with the account of a colleague. */
export const tillAccounts = (world: World): Fields[] =>
  keptList(world, 'tillAccounts', () =>
    Object.entries(CASHIERS).flatMap(([branchNum, cashiers]) =>
      cashiers
        .filter(({ name }) => name !== '小林')
        .map(({ userId, name }) => account(userId, name, Number(branchNum))),
    ),
  );

const groupNames: Record<number, string> = { 1: '社区店', 2: '校园店' };

const branchOf = ({ branches }: World, num: number) =>
  branches
    .filter(({ branchNum }) => branchNum === num)
    .map(({ branchNum, branchName, branchCode }) => ({ branchNum, branchName, branchCode }))[0];

const shown = ({ branchNum, branchGroupNums, systemRoleNum, appUserPassword, ...others }: Fields, world: World) => ({
  ...others,
  appUserPassword: appUserPassword.replace(/./g, '*'),
  branch: branchOf(world, branchNum),
  systemRole: roles.find((role) => role.systemRoleNum === systemRoleNum),
  branchGroups: branchGroupNums.map((branchGroupNum: number) => ({
    branchGroupNum,
    branchGroupName: groupNames[branchGroupNum],
  })),
});

const open = (world: World, appUserNum: unknown): Fields => {
  const found = tillAccounts(world).find((each) => each.appUserNum === Number(appUserNum));
  if (!found) throw new Refusal('前台用户不存在');
  return found;
};

/** The till accounts that a user of the back office has linked by their password. */
const boundTo = ({ kept }: World, webAppUserNum: number): number[] =>
  (kept.get(`boundAccounts/${webAppUserNum}`) as number[] | undefined) ?? [];
const bind = ({ kept }: World, webAppUserNum: number, bound: number[]) =>
  void kept.set(`boundAccounts/${webAppUserNum}`, bound);

const resource = (privilegeResourceKey: string, privilegeResourceName: string, ...operations: string[]) => ({
  privilegeResourceKey,
  privilegeResourceName,
  ...Object.fromEntries(operations.map((operation) => [`privilegeResource${operation}`, true])),
});

/** Till accounts with their rights and branches, and authorisation codes. */
export const tillUsers = area({
  prefix: '/vireon-retail/quorix.retail.business.',
  payload: 'result',
  snake: true,
  calls: {
    'POST appuser.page': takes(['keywords', 'branchNums', 'pageNumber', 'pageSize'], ({ body }, world) => {
      const found = tillAccounts(world).filter(
        ({ appUserCode, appUserName, branchNum }) =>
          `${appUserCode} ${appUserName}`.includes(body.keywords) &&
          (!body.branchNums.length || body.branchNums.includes(branchNum)),
      );
      return { content: numberedPage(found, body).map((each) => shown(each, world)) };
    }),
    'GET appuser.read': takes(['appUserNum'], ({ query }, world) => shown(open(world, query.appUserNum), world)),
    'POST appuser.save': takes(
      [...Object.keys(account(0, '', 0)), 'branch', 'systemRole', 'branchGroups'],
      ({ body }, world) => {
        const { branch, systemRole, branchGroups, ...sent } = body;
        const accounts = tillAccounts(world);
        if (accounts.some((each) => each.appUserCode === sent.appUserCode && each.appUserNum !== sent.appUserNum))
          throw new Refusal('用户名已存在');
        if (sent.appUserNum) Object.assign(open(world, sent.appUserNum), sent);
        else accounts.push({ ...sent, appUserNum: 100 + world.issue() });
      },
    ),
    'POST appuser.delete': takes(['appUserNum'], ({ body }, world) => {
      const accounts = tillAccounts(world);
      accounts.splice(accounts.indexOf(open(world, body.appUserNum)), 1);
    }),
    'POST appuser.createappusercode': takes(
      ['branchNum'],
      ({ body }, world) =>
        `S${body.branchNum}-${Math.max(0, ...tillAccounts(world).map(({ appUserNum }) => appUserNum)) + 1}`,
    ),
    'POST systemrole.findforappuser': () => roles,

    'GET appuser.privilege.find': takes(['appUserNum'], () => [
      {
        privilegeResourceCategory: '收银',
        privilegeResources: [
          resource('DRAWER', '开钱箱', 'Query'),
          resource('REFUND', '退货', 'Query', 'Edit', 'Audit'),
          resource('DISCOUNT', '手工折扣', 'Edit'),
        ],
      },
      { privilegeResourceCategory: '报表', privilegeResources: [resource('SHIFT', '交班表', 'Query', 'Print')] },
    ]),
    'POST appuser.authorizecode.generate': takes(['appUserNum', 'validTime', 'rolePrivileges'], ({ body }, world) =>
      ['TA', body.appUserNum, body.validTime, world.issue()].join('-'),
    ),
    'POST appuser.authorizecode.loginnew': takes(['userCode', 'password', 'webAppUserNum'], ({ body }, world) => {
      const known = tillAccounts(world).find(
        ({ appUserCode, appUserPassword }) => appUserCode === body.userCode && appUserPassword === body.password,
      );
      if (!known) throw new Refusal('用户名或密码错误');
      bind(world, body.webAppUserNum, [...new Set([...boundTo(world, body.webAppUserNum), known.appUserNum])]);
    }),
    'POST appuser.authorizecode.findauthorizeappuser': takes(['webAppUserNum'], ({ body }, world) =>
      boundTo(world, body.webAppUserNum).map((appUserNum) => shown(open(world, appUserNum), world)),
    ),
    'POST appuser.authorizecode.findauthorizeappuserpriority': takes(
      ['webAppUserNum', 'branchNum'],
      ({ body }, world) => {
        const bound = boundTo(world, body.webAppUserNum).map((appUserNum) => open(world, appUserNum));
        const found = bound.find(({ branchNum }) => branchNum === body.branchNum) ?? bound[0];
        return found && shown(found, world);
      },
    ),
    'POST appuser.authorizecode.unbindnew': takes(['appUserNum', 'webAppUserNum'], ({ body }, world) => {
      const bound = boundTo(world, body.webAppUserNum);
      if (!bound.includes(body.appUserNum)) throw new Refusal('该前台用户未绑定');
      bind(
        world,
        body.webAppUserNum,
        bound.filter((appUserNum) => appUserNum !== body.appUserNum),
      );
    }),
    'POST appuser.authorizecode.updatepasswordnew': takes(
      ['appUserNum', 'newPassword', 'oldPassword'],
      ({ body }, world) => {
        const known = open(world, body.appUserNum);
        if (known.appUserPassword !== body.oldPassword) throw new Refusal('原密码错误');
        known.appUserPassword = body.newPassword;
      },
    ),
  },
});
