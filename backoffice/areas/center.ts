import { type Account, area, finds, type Handler, PAGE, page, Refusal, takes, worksAt } from '../area';
import { DAY, stamp } from '../clock';
import { listed } from '../documents';
import { serviceCode } from '../outsidePages';
import { WEIGHING_PREFIX } from '../seed/goods';
import { privileges } from '../seed/privileges';
import type { World } from '../world';
import { newVioUsers } from './userApplications';

const labels = [
  { labelId: 1, labelName: '社区店', carriers: [11, 12] },
  { labelId: 2, labelName: '校园店', carriers: [21] },
];

/** Returns the user of the store-operations back office for an account. */
export function storeUser(account: Account, world: World) {
  const branchs = world.branches.filter(({ branchNum }) => worksAt(account, branchNum));
  const branch = branchs[0]!;
  return {
    ...branch,
    branchs,
    branchModule: '仓库管理,批发管理,Palvora',
    branchProduct: 'Tamblo商超管理系统(V2020)',
    bookCode: account.bookCode,
    bookName: world.books[account.bookCode]?.name,
    bookScopeId: world.books[account.bookCode]?.scope,
    userId: String(account.userId),
    appId: `A${account.bookCode}`,
    userCode: account.userCode,
    userName: account.name,
    userPhone: account.userCode,
    userEmail: '',
    employeeName: account.name,
    userType: '',
    privileges: account.privileges ?? privileges,
    regions: world.regions.map(({ branchRegionNum }) => ({ regionNum: branchRegionNum })),
    appUserDepartment: '',
    branchParamMap: { ENABLE_TRANSFER_EXCESS_PRESENT: 'false' },
    systemRoleNum: 1,
    systemRoles: [{ systemRoleNum: 1, systemRoleName: account.role }],
    limitTimeCount: 0,
    limitTimeType: '无限制',
    userMaxDiscount: 100,
    userMaxDiscountRate: 0.5,
    dateFrom: `${stamp(world.clock() - 730 * DAY).slice(0, 10)} 00:00:00`,
  };
}

/** The code in every text message. */
export const CHECK_CODE = '123456';

/** Letters, digits and signs. A password needs two of these kinds. */
const KINDS = [/[a-z]/i, /\d/, /[~!@#$%^&*]/];
export function checkPassword(password: string): void {
  const kinds = KINDS.filter((kind) => kind.test(password)).length;
  if (kinds < 2 || password.length < 6 || password.length > 20)
    throw new Refusal('密码须为6~20位，并包含字母、数字、特殊字符中的任意2项');
}

const signIn = takes(['bookCode', 'type', 'token', 'appInfo', 'timestamp'], ({ account }, world) => {
  if (account.refusal) throw new Refusal(account.refusal.msg, account.refusal.code);
  return storeUser(account, world);
});

/** Stores a record for each user. */
const keep =
  (name: string): Handler =>
  ({ body, account }, world) =>
    void world.kept.set(`${name}/${account.userId}`, body);

const olderText = (textFieldExpression: string, y: number, size: number) => ({
  reportElement: { x: 6, y, width: 158, height: size + 4 },
  textElement: { font: { size } },
  textFieldExpression,
});
/** A price tag of 60 by 40 millimetres in the older form, in points. */
const OLDER_TAG = {
  pageWidth: 170,
  pageHeight: 113,
  detail: {
    band: {
      textField: [olderText('$F{itemName}', 6, 12), olderText('￥$F{itemBranchSalePrice}/$F{itemUnit}', 28, 18)],
      componentElement: {
        reportElement: { x: 6, y: 60, width: 130, height: 40 },
        'jr:barbecue': { drawText: true, 'jr:codeExpression': '$F{itemBarcode}' },
      },
    },
  },
};

export const center = area({
  prefix: '/vireon-center/v2/',
  payload: 'content',
  // Calls without a sign-in, for users who have lost their password.
  open: ['POST basic/appUser/readByPhone', 'POST basic/checkCode/send', 'POST basic/appUser/updatePassword'],
  calls: {
    'POST basic/login': signIn,
    'GET basic/bookParam/find': ({ account }, world) => ({
      appMaxCategoryLevelSet: 1,
      enableDiscountShare: false,
      showCenterInventoryName: false,
      ...world.books[account.bookCode]?.setting,
    }),
    'GET basic/barCodeParam/read': () => ({
      preBarcode: WEIGHING_PREFIX,
      chooseBarType: 2,
      lengthOfWeight: 5,
      precisionOfWeight: 3,
    }),
    'POST basic/heartbeat': takes(['ids', 'of', 'appUserNum'], () => null),
    'POST basic/webLog/save': takes(['action', 'module', 'memo', 'system'], () => null),
    'GET basic/appMachine/find/:user': ({ account }, world) =>
      world.kept.get(`notices/${account.userId}`) ?? { onlineOrderFetchNotice: true },
    'POST basic/appMachine/update': takes(
      [
        ...['supplierPurchaseOrderNotice', 'receiptOrderAudited', 'onlineReturnOrderNotice'],
        ...['appUserNum', 'onlineOrderFetchNotice', 'onlineOrderTransferNotice'],
        ...['onlineTransferErrorNotice', 'onlineRequestBatchNotice', 'onlinePriceAdjustmentNotice'],
      ] as const,
      keep('notices'),
    ),
    'GET basic/customapp/find': takes(['customAppType'], () => []),
    'POST basic/branchResource/find': takes(['keys', 'branchNum'], ({ body }, world) =>
      (body.keys as string[]).flatMap((key) => (world.kept.has(key) ? { key, value: world.kept.get(key) } : [])),
    ),
    'POST basic/branchResource/batchSave': takes(['branchNum', 'key', 'value'], ({ body }, world) => {
      for (const { key, value } of [body].flat()) world.kept.set(key, value);
    }),
    'GET basic/branchResource/read': takes(['key', 'branchNum'], ({ query }, world) => ({
      key: query.key,
      value: world.kept.get(query.key!),
    })),
    'GET basic/appConfig/read': takes(
      ['configTypeCode'],
      ({ account }, world) =>
        ((world.kept.get(`apps/${account.userId}`) ?? world.kept.get('apps')) as { context: string } | undefined)
          ?.context ?? '',
    ),
    'POST basic/appConfig/save': takes(['configTypeCode', 'configTypeName', 'context'], keep('apps')),
    'POST basic/appConfig/saveCenter': takes(
      ['configTypeCode', 'configTypeName', 'context'],
      ({ body }, world) => void world.kept.set('apps', body),
    ),
    'GET basic/contactInfo/read': () => ({ qrcodeUrl: serviceCode, phone: '4000000000' }),

    'GET basic/branch/findAll': takes(['branchNums', 'labelId'], ({ query }, world) => {
      const asked = query.branchNums?.split(',').map(Number);
      const labelled = labels.find(({ labelId }) => labelId === Number(query.labelId))?.carriers;
      return world.branches.filter(({ branchNum }) =>
        [asked, labelled].every((wanted) => !wanted || wanted.includes(branchNum)),
      );
    }),
    'GET basic/branch/findAllActive': (_, world) => world.branches.filter(({ branchStatus }) => branchStatus !== 1),
    'GET basic/branch/findByCenter': takes(
      ['branchNum', 'branchNums', 'queryWord', 'filterClosed'],
      ({ query }, world) =>
        world.branches.filter(
          ({ centerBranchNum, branchName, branchStatus }) =>
            centerBranchNum === Number(query.branchNum) &&
            branchName.includes(query.queryWord ?? '') &&
            !(query.filterClosed && branchStatus === 1),
        ),
    ),
    'GET basic/branch/read/:num': ({ params }, world) =>
      world.branches.find(({ branchNum }) => branchNum === Number(params.num)),
    'GET basic/branchRegion/find': (_, world) => world.regions,
    'GET basic/branchLabel/find': () => labels.map(({ carriers, ...label }) => label),
    'GET basic/storehouse/find/branchNum/:branch': takes(['orderUserCheck=true'], ({ params }, world) =>
      world.storehouses
        .filter(({ branchNum }) => branchNum === Number(params.branch))
        .map(({ branchNum, ...storehouse }) => storehouse),
    ),

    'GET basic/supplier/find': takes(
      ['queryWord', 'queryPool', 'queryShared=true', 'queryOnlyShared', 'branchNum', 'branchNums', ...PAGE],
      ({ query }, world) =>
        page(
          world.suppliers.filter(({ supplierName, supplierPin }) =>
            finds(query.queryWord, [supplierName, supplierPin]),
          ),
          query,
        ),
    ),
    'GET basic/client/find': takes(
      ['queryField', 'branchNum', 'clientType', 'regionNums', 'filterChild', ...PAGE],
      ({ query }, world) => {
        const { queryField = '', clientType, regionNums } = query;
        const found = world.clients.filter(
          (client) =>
            client.clientName.includes(queryField) &&
            (!clientType || client.clientType === clientType) &&
            (!regionNums || listed(regionNums).includes(String(client.regionNum))),
        );
        return page(
          found.map(({ userCenterPartnerId, ...client }) => client),
          query,
        );
      },
    ),
    'GET basic/client/findChildren': takes(['parentClientFid'], ({ query }, world) =>
      world.clients.filter((client) => 'clientParentFid' in client && client.clientParentFid === query.parentClientFid),
    ),
    'GET basic/appUser/find': takes(['branchNums'], ({ query, account }, world) => {
      const asked = query.branchNums?.split(',').map(Number);
      const codes = new Map(newVioUsers(world).map((user) => [user.company_user_id, user.app_user_code]));
      return world.accounts
        .filter(({ bookCode, kind }) => bookCode === account.bookCode && kind === 'STORE')
        .map((user) => {
          const { branchNum, branchName } = storeUser(user, world);
          return {
            appUserNum: user.userId,
            appUserCode: codes.get(user.userId) ?? user.userCode,
            appUserName: user.name,
            branchNum,
            branchName,
            systemRoleName: user.role,
          };
        })
        .filter(({ branchNum }) => !asked || asked.includes(branchNum));
    }),
    'POST basic/appUser/readByPhone': takes(['phone', 'appUserCode'], ({ body }, world) => {
      const account = world.accounts.find(({ userCode }) => userCode === body.phone);
      if (!account) throw new Refusal('用户名和手机号不匹配');
      return account.userId;
    }),
    'POST basic/checkCode/send': takes(
      ['phone', 'app_user_num', 'type'],
      ({ body }, world) => void world.kept.set(`code/${body.phone}`, CHECK_CODE),
    ),
    'POST basic/appUser/updatePassword': takes(
      ['check_code', 'phone', 'app_user_num', 'new_password'],
      ({ body }, world) => {
        if (body.check_code !== world.kept.get(`code/${body.phone}`)) throw new Refusal('验证码错误');
        const account = world.accounts.find(({ userId }) => userId === Number(body.app_user_num));
        if (!account) throw new Refusal('用户不存在');
        checkPassword(body.new_password);
        account.password = body.new_password;
      },
    ),
    'GET basic/expressCompany/find/:branch': () => [
      { expressCompanyName: '顺达快运', expressCompanyLinkMan: '周经理' },
      { expressCompanyName: '城际货运', expressCompanyLinkMan: '吴经理' },
    ],
    'GET basic/payType/find': () =>
      ['现金', '微信', '支付宝', '会员卡'].map((paymentTypeName) => ({
        paymentTypeName,
        paymentNeedCheck: paymentTypeName === '现金',
      })),
    'GET basic/webPrint/find': takes(['param_name', 'branch_num'], ({ query }) => [
      { param_name: query.param_name, report_default: true, report_id: 'R1' },
      { param_name: `${query.param_name}New`, report_default: true, report_id: 'R2' },
    ]),
    'GET basic/priceTag/config/:template': ({ params }) =>
      params.template === 'old-1' ? JSON.stringify({ jasperReport: OLDER_TAG }) : '',
  },
});
