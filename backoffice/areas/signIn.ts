import md5 from 'blueimp-md5';
import { BASIC_TOKEN, deskCallerCode, requestSecret } from '#/services/platform/buildConfig';
import { type Account, area, type Handler, Refusal, takes } from '../area';
import { outsideAddress } from '../outsidePages';
import { baseRights } from '../seed/baseRights';
import { shopRoles } from '../seed/people';
import { costRight, costRights, reportRights } from '../seed/privileges';
import type { World } from '../world';
import { CHECK_CODE } from './center';
import { blockRights, costBlocks } from './dataBlocks';

/** Returns the addresses and credentials of an account set for a signed request. */
const readConfig: Handler = ({ params, headers }, world) => {
  const {
    'x-book-code': caller = '',
    'x-timestamp': timestamp = '',
    'x-nonce': nonce = '',
    'x-signature': given,
  } = headers;
  if (caller !== deskCallerCode || given !== md5(caller + timestamp + nonce + requestSecret).toUpperCase()) {
    return { code: 403, msg: '签名错误' };
  }
  const book = world.books[params.bookCode!];
  if (!book) return { code: 0, data: { systemBookProxy: {} } };
  const [userCenterAppid, userCenterSecret] = atob(BASIC_TOKEN).split(':');
  // A phone in the same network reaches this machine under another name.
  const gateway = headers.host ? `http://${headers.host}` : world.url;
  return {
    code: 0,
    data: {
      systemBookProxy: {
        centerId: Number(params.bookCode),
        bookProxyPravelGatewayUrl: gateway,
        bookProxyDeployEnvironment: 'demo',
      },
      userCenterSources: [
        { userCenterType: 'BROWSER', userCenterServerUrl: gateway, userCenterAppid, userCenterSecret },
      ],
    },
  };
};

export const serviceDesk = area({
  prefix: '/out/apiBookProxyOut/',
  payload: 'plain',
  calls: { 'GET getBookConfig/:bookCode': readConfig },
  open: ['GET getBookConfig/:bookCode'],
});

/** The fields of a request for tokens, by password or by the last refresh token. */
const TOKEN_FORM = [
  ...['grant_type', 'username', 'password', 'refresh_token', 'company_id', 'company_user_id'],
  ...['user_id', 'login_type', 'mfa_id', 'mfa_code', 'machine_terminal', 'machine_software'],
] as const;
const issueToken = takes(TOKEN_FORM, ({ headers, body }, world) => {
  if (headers.authorization !== `Basic ${BASIC_TOKEN}`) throw new Refusal('客户端认证失败', 401, 401);
  if (body.grant_type === 'refresh_token') {
    const account = world.tokens.trade(body.refresh_token);
    if (!account) throw new Refusal('登录已过期，请重新登录', 400, 400);
    const moved = body.company_id && account.bookCode !== String(body.company_id);
    const there = world.accounts.find(
      ({ userCode, bookCode }) => userCode === account.userCode && bookCode === String(body.company_id),
    );
    return world.tokens.issue((moved && there) || account);
  }
  const account = world.accounts.find(
    ({ userCode, kind, bookCode }) =>
      userCode === body.username && kind === body.login_type && bookCode === String(body.company_id),
  );
  if (account?.password !== body.password || !account) throw new Refusal('用户名或密码错误', 400, 400);
  if (account.mfa) {
    const mfa_id = `mfa-${account.userId}`;
    if (!body.mfa_id) return { mfa_id, phone: account.userCode };
    if (body.mfa_id !== mfa_id || body.mfa_code !== CHECK_CODE) throw new Refusal('验证码错误', 400, 400);
  }
  return world.tokens.issue(account);
});

const tokenCall = { payload: 'plain', calls: { 'POST oauth/token': issueToken }, open: ['POST oauth/token'] } as const;
export const tokens = ['/user-center-v2/', '/id-server/'].map((prefix) =>
  area({ prefix, ...tokenCall, open: [...tokenCall.open] }),
);

const APP_TYPES = ['VIO', 'ZOR2', 'OMS', 'FUND', 'CRM2', 'REPORT', 'RETAIL', 'BASE', 'USER', 'TRELIX'];

/** The rights of the company's users. Records, branches and messages belong to head office. */
function authoritiesOf(account: Account): Record<string, string[]> {
  const { branchNums, privileges = costRights, reports = reportRights } = account;
  return {
    VIO: [
      ...reports.map((name) => `Tamblo零售APP/${name.replaceAll('-', '/')}`),
      // Who may not see costs sees neither profits nor the value of documents and stock.
      ...blockRights.filter((name) => !costBlocks.includes(name) || privileges.includes(costRight('营业成本'))),
      ...costRights.filter((right) => privileges.includes(right)),
    ].map((name) => `报表/${name}`),
    BASE: baseRights,
    ...(!branchNums && {
      SMS: ['短信设置-短信充值-编辑'],
      USER: ['企业-门店管理-联系电话-查询', '企业-门店管理-联系电话-编辑'],
    }),
  };
}

/** Returns the user of the user centre for an account. */
export function companyUser(account: Account, world: World) {
  const { userId, userCode, name, role, bookCode, kind, branchNums, clientFid } = account;
  const wholesale = kind === 'WHOLESALE';
  // The client above an outlet pays the outlet's orders.
  const isOutlet = world.clients.some((client) => client.clientFid === clientFid && 'clientParentFid' in client);
  const own = world.branches.find(({ branchNum }) => branchNum === (branchNums?.[0] ?? 99))!;
  return {
    id: userId,
    user_id: userId + 50_000,
    phone: userCode,
    type: wholesale ? 'PARTNER' : branchNums ? 'EMPLOYEE' : 'ADMIN',
    name,
    display_name: name,
    simple_user: { fullname: name, phone: userCode },
    app_types: isOutlet ? ['VIO'] : wholesale ? ['VIO', 'FUND'] : APP_TYPES,
    hidden_app_types: [],
    company: {
      id: Number(bookCode),
      name: world.books[bookCode]?.name,
      new_interface_flag: !!world.books[bookCode]?.newInterface,
    },
    branch: {
      id: own.branchUserCenterId,
      name: own.branchName,
      code: own.branchCode,
      system_id: own.branchNum,
      region_id: own.branchRegionNum,
    },
    branch_ids: world.branches.map(({ branchUserCenterId }) => branchUserCenterId),
    simple_roles: [shopRoles.find(({ name }) => name === role) ?? { id: 3, name: role }],
    authorities: wholesale ? {} : authoritiesOf(account),
    all_branch_region: !branchNums && !wholesale,
    partner_id: wholesale ? 5001 : undefined,
    time_zone_offset: 'UTC+08:00',
    time_zone_name: '北京，重庆，香港特别行政区，乌鲁木齐',
  };
}

const readCompanyUser: Handler = ({ account }, world) => companyUser(account, world);

/** Returns all companies of the signed-in user. */
export const currentCompanies: Handler = ({ account }, world) =>
  world.accounts
    .filter(({ userCode, kind }) => userCode === account.userCode && kind === account.kind)
    .map(({ bookCode, userId, name }) => ({
      id: Number(bookCode),
      company_id: Number(bookCode),
      company_user_id: userId,
      user_id: userId + 50_000,
      name,
      company: { name: world.books[bookCode]?.name },
    }));

export const identityServer = area({
  prefix: '/id-server/quorix.idserver.',
  payload: 'result',
  calls: { 'GET companyuser.current.read': readCompanyUser },
});

export const userCenter = area({
  prefix: '/user-center-v2/quorix.user.',
  payload: 'result',
  calls: {
    'GET companyuser.current.read': readCompanyUser,
    'GET company.current.find': currentCompanies,
    'GET security.setting.find': () => [{ enable: false, security_type: 'WATERMARK', app_types: ['VIO'] }],
    'POST machine.record.create': takes(
      [
        ...['machine_name', 'machine_screen', 'machine_software', 'machine_system_version', 'machine_terminal'],
        ...['machine_type', 'machine_version', 'terminal_type', 'branch_num', 'app_user_num', 'app_version'],
      ] as const,
      () => null,
    ),
  },
});

/** The web apps that are offered to every company. */
export const externalApps = area({
  prefix: '/out/ext-apps.json',
  payload: 'plain',
  open: ['GET '],
  calls: {
    'GET ': (_, world) => [
      { name: '门店巡检', url: outsideAddress(world, '/outside/inspection'), category: '门店零售', icon: '' },
    ],
  },
});
