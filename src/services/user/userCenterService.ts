import { sentryLog } from '#/services/diagnostics/crashReport';
import { fundServer as fund } from '#/services/fund/fundServers';
import { backOffice } from '#/services/http/calls';
import { bearer } from '#/services/http/outbound';
import { isUnanswered, messageOf, type ResponseEnvelope } from '#/services/http/reply';
import { START_PATIENCE } from '#/services/http/timeLimit';
import { APP_TYPE_FUND, APP_TYPE_SMS, APP_TYPE_USER, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { getEnv } from '#/services/platform/appEnvironment';
import type { Right } from '#/services/rights/may';
import type { FundGroup, UnionUser } from '#/services/session/unionUser';

const center = backOffice('/user-center-v2/quorix.user.', 'result');
const identity = backOffice('/id-server/quorix.idserver.', 'result');

/** Some account sets store their users at the identity server instead. The two differ in paths, not in answers. */
const eitherServer = <Call extends (...sent: never[]) => unknown>(atUserCenter: Call, atIdentityServer: Call) =>
  ((...sent) => (getEnv().environment ? atIdentityServer : atUserCenter)(...sent)) as Call;

const environmentHeader = () => ({ 'x-environment': getEnv().xEnvironment });

/** Calls before the sign-in. They answer with the whole reply. */
const signedOut = { anonymous: true, payload: 'envelope' } as const;
const signedOutAtUserCenter = { ...signedOut, headers: environmentHeader };

interface Page<Row> {
  content: Row[];
}

interface PageQuery {
  page: number;
  size: number;
}

// The person and the company

/** One of the companies that the signed-in person works for. */
export interface CompanyAccount {
  id: number;
  company_id: number;
  company_user_id: number;
  user_id: number;
  name: string;
  company: { name: string };
}

export const findCurrentCompanyUsers = eitherServer(
  center.getList<CompanyAccount>('company.current.find'),
  identity.getList<CompanyAccount>('company.current.find'),
);

/** Deletes the person's account in the user centre and in all companies. */
export const cancelUser = eitherServer(center.post<void>('user.cancel'), identity.post<void>('user.cancel'));

/** The company user in a reply: rights are plain lists, and the branch has further fields. */
type CompanyUser = Omit<UnionUser, 'auth' | 'authorities' | 'fullname'> & { authorities?: Record<string, string[]> };

const toIdentity = (user: CompanyUser): UnionUser => ({
  id: user.id,
  phone: user.phone,
  type: user.type,
  name: user.name,
  display_name: user.display_name,
  fullname: user.simple_user?.fullname,
  user_id: user.user_id,
  app_types: user.app_types ?? [],
  hidden_app_types: user.hidden_app_types ?? [],
  company: user.company,
  branch: toBranch(user.branch),
  branch_ids: user.branch_ids ?? [],
  simple_roles: user.simple_roles ?? [],
  auth: Object.fromEntries(Object.entries(user.authorities ?? {}).map(([type, names]) => [type, new Set(names)])),
  authorities: [],
  partner_id: user.partner_id,
  all_branch_region: user.all_branch_region,
  simple_user: user.simple_user,
  time_zone_offset: user.time_zone_offset,
  time_zone_name: user.time_zone_name,
});

const toBranch = (branch: UnionUser['branch'] | undefined): UnionUser['branch'] => {
  const { id = 0, name = '', code = '', system_id = 0, region_id = 0 } = branch ?? {};
  return { id, name, code, system_id, region_id };
};

const asWhomever = {
  write: () => undefined,
  headers: (accessToken: string | undefined): Record<string, string> =>
    accessToken ? { Authorization: bearer(accessToken), ...environmentHeader() } : {},
  read: toIdentity,
  timeout: START_PATIENCE,
};

/** Reads the signed-in user, or the user of the given access token. */
export const getUserCenterInfoV2 = eitherServer(
  center.get<UnionUser, string | undefined>('companyuser.current.read', asWhomever),
  identity.get<UnionUser, string | undefined>('companyuser.current.read', asWhomever),
);

// Passwords and check codes

type NewPassword = { new_password: string; phone: string } & (
  | { login_type: 'PASSWORD'; password: string }
  | { login_type: 'SMS'; code: string }
);

export const updateUnionUserPassword = eitherServer(
  center.post<ResponseEnvelope, NewPassword>('user.password.update', {
    ...signedOutAtUserCenter,
    write: (form) => (form.login_type === 'SMS' ? { ...form, password: form.code } : form),
  }),
  identity.post<ResponseEnvelope, NewPassword>('user.password.update.new', signedOutAtUserCenter),
);

/** The identity server sends every code by the same call. */
const SEND = 'app.sms.send';

/** `code` is the text in the picture. */
interface CaptchaForm {
  phone: string;
  code: string;
}

export const userSMSSend = eitherServer(
  center.post<ResponseEnvelope, CaptchaForm>('sms.send', signedOutAtUserCenter),
  identity.post<ResponseEnvelope, CaptchaForm>(SEND, signedOut),
);

interface SecondFactorForm {
  phone: string;
  mfa_id: string;
}

export const userSMSSendMFA = eitherServer(
  center.post<ResponseEnvelope, SecondFactorForm>('sms.send.private.mfa', signedOutAtUserCenter),
  identity.post<ResponseEnvelope, SecondFactorForm>(SEND, signedOut),
);

const sendPrivate = eitherServer(
  center.post<ResponseEnvelope, { phone: string }>('sms.send.private', signedOutAtUserCenter),
  identity.post<ResponseEnvelope, { phone: string }>(SEND, signedOut),
);

/** The token isn't sent: the service identifies the person by the phone number. */
export const userSMSSendPrivate = (_token: string, form: { phone: string }) => sendPrivate(form);

interface PasswordForm {
  company_id: string | number;
  username: string;
  phone: string;
  new_password: string;
  vertify_code: string;
}

export const updateCompanyPassword = center.post<void, PasswordForm>('companyuser.password.update');

interface SecuritySetting {
  enable: boolean;
  /** Such as "WATERMARK". */
  security_type: string;
  app_types?: string[];
}

export const getSecuritySettings = center.getList<SecuritySetting>('security.setting.find', {
  timeout: START_PATIENCE,
});

/** Whether the company wants the user's name drawn over every screen. */
export const hasWaterMark = (settings: SecuritySetting[], company: UnionUser['company'] | undefined): boolean =>
  settings.some(
    ({ enable, security_type, app_types }) =>
      enable &&
      security_type === 'WATERMARK' &&
      Boolean(company?.new_interface_flag || app_types?.includes(APP_TYPE_VIO)),
  );

// The fund service

interface FundUnit {
  out_app_type: typeof APP_TYPE_VIO;
  /** The book code. */
  out_app_id: string;
  /** The branch number. */
  out_unit_id: string;
  branch_id?: number;
  partner_id?: number;
}

const changeGroupSavesettingsNew = fund.post<FundGroup, FundUnit>('group.change', { timeout: START_PATIENCE });
/** Changes the organisation that the user acts for to that of a branch or partner. */
export const enterGroup = (
  { bookCode, branchNum }: Pick<FundSeat, 'bookCode' | 'branchNum'>,
  whose: Pick<FundUnit, 'branch_id' | 'partner_id'>,
): Promise<FundGroup> =>
  changeGroupSavesettingsNew({
    out_app_type: APP_TYPE_VIO,
    out_app_id: String(bookCode),
    out_unit_id: String(branchNum),
    ...whose,
  });
const getGroupFromTokenService = fund.get<FundGroup>('group.current.read', { timeout: START_PATIENCE });
const getFundAuthority = fund.getList<string>('authority.find', { timeout: START_PATIENCE });

interface FundSeat {
  user: UnionUser;
  bookCode: string;
  branchNum: number;
  /** The branch's id in the user centre. */
  branch_id?: number;
  isWholesaleClient?: boolean;
}

/** Adds the organisation and rights of the fund service to the user. Failed requests leave their part out. */
export async function compatibleWithFUND(seat: FundSeat): Promise<UnionUser> {
  const { user, bookCode, branchNum, branch_id, isWholesaleClient = false } = seat;
  if (!user.app_types?.includes(APP_TYPE_FUND)) return user;

  /** A lost reply gets a second try, as the user couldn't pay anything until the next sign-in. */
  const read = async <Part>(part: () => Promise<Part>, what: string): Promise<Part | undefined> => {
    try {
      return await part().catch((error) => (isUnanswered(error) ? part() : Promise.reject(error)));
    } catch (error) {
      sentryLog(`${what}${messageOf(error)}, baranchNum：${branchNum}`);
      return undefined;
    }
  };
  const organisation = () =>
    isWholesaleClient ? getGroupFromTokenService() : enterGroup({ bookCode, branchNum }, { branch_id });
  const [group, authorities] = await Promise.all([
    read(organisation, '资金获取组织报错：'),
    read(getFundAuthority, '资金获取权限报错：'),
  ]);
  return { ...user, group, authorities: authorities ?? [] };
}

// Branches, roles and applications of the company

export interface UserCenterBranch {
  id: number;
  name: string;
  code: string;
  /** The branch's number in the back office. */
  system_id: number;
  enable: boolean;
  scenes?: string[];
}

interface BranchQuery extends PageQuery {
  name?: string;
  /** Such as "OFFLINE". */
  scene?: string;
}

export const listUserCenterBranchService = center.get<Page<UserCenterBranch>, BranchQuery>('branch.page');

/** The whole record of a branch in the user centre. It is saved as a whole. Only lists have its scenes. */
export interface UserCenterBranchRecord extends Omit<UserCenterBranch, 'scenes'> {
  phone?: string;
  /** Names of the map. */
  province?: string;
  city?: string;
  district?: string;
  address?: string;
  /** Degrees on the map, as texts. */
  longitude?: string;
  latitude?: string;
  /** In yuan. */
  credit_limit?: number;
}

export const getUserCenterBranchById = center.get<UserCenterBranchRecord, { branch_id: string }>('branch.read');
export const saveUserCenterBranch = center.post<void, UserCenterBranchRecord>('branch.save');
/** The rights to edit the phone number of a branch, any of which is enough. */
export const EDIT_BRANCH = ['企业-门店管理-联系电话-编辑', '企业-门店管理-档案门店-联系电话-编辑'];
/** Only these rights allow a change of the credit limit, also in companies on the older interface. */
export const SET_CREDIT_LIMIT: Right = { module: APP_TYPE_USER, authorities: EDIT_BRANCH };
export const saveBranchCreditLimit = center.post<void, { branch_id: number; credit_limit: number }>(
  'branch.credit.limit.save',
  { right: SET_CREDIT_LIMIT },
);

/** The delivery range of a branch in metres, and its minimum amount. */
export interface DeliveryRule {
  delivery_radius?: number;
  delivery_min_money?: number;
}
const readDeliveryRule = center.get<DeliveryRule | undefined, { branch_id: string; app_type: string }>(
  'branch.delivery.rule.show',
);

/** The branch's delivery rule in the online mall ("ZOR2") or the catering line ("KESTO"). */
export const deliveryBranchDeliveryRuleShow = (branch: { branch_id: string }, app_type: 'ZOR2' | 'KESTO') =>
  readDeliveryRule({ ...branch, app_type });

export interface UserCenterEntry {
  id: number;
  name: string;
}

export const listUserCenterBranchGroupService = center.getList<UserCenterEntry>('branch.group.find');

/** With `enable_apply` only the roles that applications may name. */
export const listUserCenterRoleService = center.getList<UserCenterEntry, { enable_apply?: boolean } | undefined>(
  'role.find',
);

interface VioRole {
  system_role_num: number;
  system_role_name: string;
}

interface VioDepartment {
  department_name: string;
  department_actived: boolean;
}

interface Application {
  app_type: string;
  name: string;
  edition?: string;
}

/** Reads the roles of the store-operations back office. @public */
export const listVioRoleService = center.getList<VioRole>('vio.role.find');
export const listVioDepartmentService = center.getList<VioDepartment>('vio.department.find');
export const listApplicationService = center.getList<Application>('application.find');

// Applications for a user account in the company

/** Settings of one user for one application. */
interface AppSettings {
  app_type: string;
  settings: Record<string, unknown>;
}

/** An application for a user account in the form of a save. */
export interface UserApplicationForm {
  /** Set once the application is stored. */
  id?: number;
  name: string;
  phone: string;
  /** For a phone number that is new to the user centre. */
  password?: string;
  exists_flag: boolean;
  type: string;
  branch_id?: number;
  roles: number[];
  app_types: string[];
  settings: AppSettings[];
}

/** Not submitted, waiting, approved, rejected. */
export type UserApplicationState = 'CREATED' | 'APPLIED' | 'AUDITED' | 'REJECTED';

/** An application for a user account as the user centre stores it, with its settings by app type. */
export interface UserApplication extends Omit<UserApplicationForm, 'settings'> {
  id: number;
  state: UserApplicationState;
  settings?: Record<string, Record<string, unknown>>;
  branch?: { code: string; name: string } | null;
  simple_branch_groups?: UserCenterEntry[];
  /** The user who made the application, and the one who approved or rejected it. */
  creator?: { name?: string };
  auditor?: { name?: string };
  create_at?: string;
  audit_at?: string;
  reject_reason?: string;
}

interface ApplicationQuery extends PageQuery {
  state: UserApplicationState;
  keywords?: string;
  orders?: { property: string; direction: 'ASC' | 'DESC' }[];
}

export const listUserCenterApplyService = center.post<Page<UserApplication>, ApplicationQuery>('user.apply.page');
export const readUserCenterApplyService = center.get<UserApplication, { id: number }>('user.apply.read');
export const createUserCenterApplyService = center.post<UserApplication, UserApplicationForm>('user.apply.create');

/** Whether a phone number belongs to a person in the user centre. */
export const isPhoneKnown = center.post<boolean, { phone: string }>('user.phone.exists');

type ApplicationStep = 'commit' | 'reverse' | 'audit' | 'reject';

interface ApplicationDecision {
  id: number;
  reject_reason?: string;
  branch_group_ids?: number[];
}

/** The company user that an approved application creates. */
export interface NewCompanyUser extends UserCenterEntry {
  user_id: number;
  branch_id: number;
}

const handleApplication = center.post<NewCompanyUser, ApplicationDecision & { action: ApplicationStep }>(
  'user.apply.handle',
);

/** Moves the application to its next state; "audit" makes the company user. */
export const handleUserCenterApplyService = (decision: ApplicationDecision, action: ApplicationStep) =>
  handleApplication({ ...decision, action });

interface NewVioUser {
  app_user_name: string;
  app_user_code: string;
  app_user_password: string;
  app_user_department: string;
  app_user_center_id: number;
  company_user_id: number;
  user_center_branch_id: number;
}

export const saveVioUserService = center.post<void, NewVioUser>('vio.user.save');
export const saveUserAppSettings = center.post<void, AppSettings & { company_user_id: number }>(
  'user.app.setting.save',
);
export const getUserAppSettings = center.getList<AppSettings, { company_user_id: number }>('user.app.setting.find');

export interface CompanyUserRow extends UserCenterEntry {
  phone: string;
}

export const getCompanyUsers = center.post<Page<CompanyUserRow>, PageQuery & { keywords?: string }>('companyuser.page');

// Short messages that the company buys. The credential is sent in bodies, never in an address.

export interface SmsApplication {
  slug: string;
  secret: string;
}

export interface SmsPackage {
  id: number;
  /** Messages in the package. */
  amount: number;
  /** In fen. */
  fee: number;
}

interface SmsPurchase {
  /** In yuan. */
  money: number;
  /** Messages bought. */
  num: number;
  name: string;
  operator: string;
}

export const BUY_SMS: Right = { module: APP_TYPE_SMS, authorities: '短信设置-短信充值-编辑' };

export const getSmsAppId = center.getList<SmsApplication>('sms.application.find');

const readSmsCount = center.post<{ num_total: number; num_consume: number }, SmsApplication>('sms.count.read', {
  // A company that has sent nothing yet.
  defaults: { num_consume: 0 },
});
const findSmsPackages = center.getList<SmsPackage, { slug: string }>('sms.recharge.rule.find');
const buySms = center.post<{ uuid: string; alipay_form: string }, SmsApplication & SmsPurchase>('sms.recharge.pay', {
  right: BUY_SMS,
});
const readSmsOrder = center.get<{ pay_order_status: number }, { uuid: string }>('sms.recharge.order.read');

export const getSmsCountInfo = (slug: string, secret: string) => readSmsCount({ slug, secret });
export const getShortMessageRechargeRule = (slug: string) => findSmsPackages({ slug });
export const paySmsRecharge = (slug: string, secret: string, purchase: SmsPurchase) =>
  buySms({ ...purchase, slug, secret });

/** A `pay_order_status` of 1 is paid. */
export const checkOrderHasOrNotPay = (uuid: string) => readSmsOrder({ uuid });

// Access for the support staff

interface SupportAuthorization {
  create_at: string;
  expire_at: string;
  share_code: string;
}

/** Reads the current authorization, if there is one. */
export const readAuthorization = center.get<SupportAuthorization | undefined>('support.authorization.read');
/** Allows the support staff to act with the user's rights for 48 hours. */
export const createAuthorization = center.post<SupportAuthorization>('support.authorization.create');
export const cancelAuthorization = center.post<void>('support.authorization.cancel');
