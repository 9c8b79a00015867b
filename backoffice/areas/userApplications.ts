import { type Account, area, inOrder, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { HEAD_OFFICE } from '../seed/documents';
import { staffRights } from '../seed/privileges';
import type { World } from '../world';
import { branchGroups, userCenterPage } from './companyBranches';
import { MERCHANTS } from './funds/payLogs';

/** Users that were made by approved applications, and their accounts in the shops' back office. */
export const newCompanyUsers = (world: World): Fields[] => keptList(world, 'newCompanyUsers');
export const newVioUsers = (world: World): Fields[] => keptList(world, 'newVioUsers');
export const appSettings = (world: World): Fields[] => keptList(world, 'appSettings');

/** The state that each step needs, and the one that follows. */
const STEPS: Record<string, [from: string, to: string]> = {
  commit: ['CREATED', 'APPLIED'],
  reverse: ['APPLIED', 'CREATED'],
  audit: ['APPLIED', 'AUDITED'],
  reject: ['APPLIED', 'REJECTED'],
};

const person = ({ name }: Account) => ({ name });

/** Returns the account of a new user. A known user keeps the old password. */
function accountOf(application: Fields, userId: number, { bookCode }: Account, { accounts, branches }: World): Account {
  const { name, phone, branch_id, password } = application;
  const known = accounts.find(({ userCode }) => userCode === phone);
  const branch = branches.find(({ branchUserCenterId }) => branchUserCenterId === branch_id);
  return {
    userCode: phone,
    password: password ?? known?.password ?? '',
    kind: 'STORE',
    bookCode,
    userId,
    name,
    role: '店员',
    ...(branch && branch.branchNum !== HEAD_OFFICE && { branchNums: [branch.branchNum], privileges: staffRights }),
  };
}

/** Applications to become users of the company, and the accounts that approval makes. */
export const userApplications = area({
  prefix: '/user-center-v2/quorix.user.',
  payload: 'result',
  calls: {
    'POST user.apply.page': takes(['state', 'keywords', 'orders', 'page', 'size'], ({ body }, world) => {
      const { state, keywords = '' } = body;
      const found = world.applications.filter(
        (each) => each.state === state && `${each.name} ${each.phone}`.includes(keywords),
      );
      return userCenterPage(inOrder(found.toReversed(), body.orders), body);
    }),
    'GET user.apply.read': takes(['id'], ({ query }, world) =>
      world.applications.find(({ id }) => id === Number(query.id)),
    ),
    'POST user.apply.create': takes(
      ['settings', 'id', 'name', 'phone', 'password', 'exists_flag', 'type', 'branch_id', 'roles', 'app_types'],
      ({ body, account }, world) => {
        const settings = Object.fromEntries(
          (body.settings ?? []).map((each: { app_type: string; settings: object }) => [each.app_type, each.settings]),
        );
        const branch = world.branches.find(({ branchUserCenterId }) => branchUserCenterId === body.branch_id);
        const others = world.applications.filter(({ id }) => id !== body.id);
        const application = {
          ...body,
          id: body.id ?? world.issue(),
          state: 'CREATED',
          settings,
          branch: branch && { code: branch.branchCode, name: branch.branchName },
          creator: person(account),
          create_at: world.time(),
        };
        world.applications = [...others, application];
        return application;
      },
    ),
    'POST user.apply.handle': takes(
      ['id', 'action', 'reject_reason', 'branch_group_ids'],
      ({ body, account }, world) => {
        const application: Fields | undefined = world.applications.find(({ id }) => id === body.id);
        const [from, to] = STEPS[body.action]!;
        if (application?.state !== from) throw new Refusal('申请单状态已改变');
        application.state = to;
        application.simple_branch_groups = branchGroups.filter(({ id }) => body.branch_group_ids?.includes(id));
        if (body.reject_reason) application.reject_reason = body.reject_reason;
        if (to === 'AUDITED' || to === 'REJECTED')
          Object.assign(application, { auditor: person(account), audit_at: world.time() });
        if (to !== 'AUDITED') return null;
        const id = 7000 + world.issue();
        const { name, phone, branch_id } = application;
        const user = { id, user_id: id + 50_000, name, branch_id };
        newCompanyUsers(world).push({ ...user, phone });
        world.accounts.push(accountOf(application, id, account, world));
        return user;
      },
    ),
    'POST user.phone.exists': takes(['phone'], ({ body }, world) =>
      world.accounts.some(({ userCode }) => userCode === body.phone),
    ),

    'POST companyuser.page': takes(['keywords', 'page', 'size'], ({ body: query, account }, world) => {
      const added = newCompanyUsers(world).map(({ id, name, phone }) => ({ id, name, phone }));
      const company = world.accounts.filter(
        ({ bookCode, userId }) => bookCode === account.bookCode && !added.some(({ id }) => id === userId),
      );
      const users: Fields[] = company.map(({ userId, name, userCode }) => ({ id: userId, name, phone: userCode }));
      return userCenterPage(
        [...users, ...added].filter(({ name, phone }) => `${name} ${phone}`.includes(query.keywords ?? '')),
        query,
      );
    }),
    'GET user.app.setting.find': takes(['company_user_id'], ({ query }, world) => {
      const userId = Number(query.company_user_id);
      const own = appSettings(world).filter(({ company_user_id }) => company_user_id === userId);
      return [{ app_type: 'VIO', settings: {} }, ...own.map(({ app_type, settings }) => ({ app_type, settings }))];
    }),
    'POST user.app.setting.save': takes(['company_user_id', 'app_type', 'settings'], ({ body }, world) => {
      appSettings(world).push(body);
    }),
    'POST vio.user.save': takes(
      [
        ...['app_user_name', 'app_user_code', 'app_user_password', 'app_user_department'],
        ...['app_user_center_id', 'company_user_id', 'user_center_branch_id'],
      ] as const,
      ({ body }, world) => {
        const users = newVioUsers(world);
        if (users.some(({ app_user_code }) => app_user_code === body.app_user_code))
          throw new Refusal('用户编码已存在');
        users.push(body);
      },
    ),
  },
});

/** The sub-merchants of the company at the payment service. */
export const subMerchants = area({
  prefix: '/trelix/api/quorix.trelix.subapp.',
  payload: 'data',
  calls: {
    'GET findbyappid': () =>
      MERCHANTS.map(({ branchNum, ...merchant }) => ({ ...merchant, out_sub_id: `1000100${branchNum}` })),
  },
});
