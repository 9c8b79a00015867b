import { type Account, area, Refusal, takes } from '../area';
import { isRead } from '../captcha';
import { DAY, stamp } from '../clock';
import { outsideAddress } from '../outsidePages';
import { shopRoles } from '../seed/people';
import type { World } from '../world';
import { CHECK_CODE, checkPassword } from './center';
import { currentCompanies } from './signIn';

const sendCode = takes(['mfa_id', 'phone', 'code'], ({ body }, world) => {
  if (!body.mfa_id && !isRead(world, body.phone, body.code)) throw new Refusal('图片验证码错误');
  if (!world.accounts.some(({ userCode }) => userCode === body.phone)) throw new Refusal('手机号未注册');
});

/** Sets a new password for users who have the old one or the code of a text message. */
const changePassword = takes(['phone', 'password', 'code', 'login_type', 'new_password'], ({ body }, { accounts }) => {
  const { phone, password, code = password, login_type, new_password } = body;
  const own = accounts.filter(({ userCode }) => userCode === phone);
  const known = (account: Account) => (login_type === 'SMS' ? code === CHECK_CODE : account.password === password);
  if (!own.some(known)) throw new Refusal(login_type === 'SMS' ? '验证码错误' : '原密码错误');
  checkPassword(new_password);
  for (const account of own) account.password = new_password;
});

/** Returns the form with its signs escaped as entities. */
const paymentForm = (world: World, uuid: string): string =>
  `<form method="get" action="${outsideAddress(world, '/outside/cashier')}"><input name="order" value="${uuid}"></form>`
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;');

interface SmsOrder {
  num: number;
  isPaid: boolean;
}
const smsOrder = ({ kept }: World, uuid: unknown) => kept.get(`smsOrder/${uuid}`) as SmsOrder | undefined;

/** Pays for short messages when the page of the payment service is opened. */
export function paySms(world: World, uuid: string | null): void {
  const order = smsOrder(world, uuid);
  if (!order || order.isPaid) return;
  order.isPaid = true;
  world.kept.set('smsBought', ((world.kept.get('smsBought') as number | undefined) ?? 0) + order.num);
}

const SMS = { slug: 'tamblo-sms', secret: 'stand-in' };

/** The identity server has these three calls of the user centre under other names. */
export const identityPeople = area({
  prefix: '/id-server/quorix.idserver.',
  payload: 'result',
  open: ['POST user.password.update.new', 'POST app.sms.send'],
  calls: {
    'GET company.current.find': currentCompanies,
    'POST user.password.update.new': changePassword,
    'POST app.sms.send': sendCode,
  },
});

/** Passwords, text messages, roles and access for the support, at the user centre. */
export const people = area({
  prefix: '/user-center-v2/quorix.user.',
  payload: 'result',
  open: ['POST user.password.update', 'POST sms.send', 'POST sms.send.private.mfa', 'POST sms.send.private'],
  calls: {
    'POST user.password.update': changePassword,
    'POST sms.send': sendCode,
    'POST sms.send.private.mfa': sendCode,
    'POST sms.send.private': sendCode,
    'POST companyuser.password.update': takes(
      ['vertify_code', 'new_password', 'company_id', 'phone', 'username'],
      ({ body, account }) => {
        if (body.vertify_code !== CHECK_CODE) throw new Refusal('验证码错误');
        checkPassword(body.new_password);
        account.password = body.new_password;
      },
    ),

    'GET role.find': takes(['enable_apply=true'], () => shopRoles),
    'GET vio.role.find': () => [
      { system_role_num: 1, system_role_name: '店长' },
      { system_role_num: 2, system_role_name: '店员' },
    ],
    'GET vio.department.find': () =>
      ['生鲜部', '食百部'].map((department_name) => ({ department_name, department_actived: true })),
    'GET application.find': () => [
      { app_type: 'VIO', name: 'Tamblo零售', edition: 'STANDARD' },
      { app_type: 'ZOR2', name: 'Tamblo新零售', edition: 'STANDARD' },
      { app_type: 'TRELIX', name: 'Tamblo支付', edition: 'STANDARD' },
      { app_type: 'FUND', name: 'Tamblo资金', edition: 'STANDARD' },
    ],
    'POST company.partner.page': takes(['partner_type', 'partner_id', 'page', 'size'], () => null),

    'GET sms.application.find': () => [SMS],
    'POST sms.count.read': takes(['slug=tamblo-sms', 'secret=stand-in'], (_, { kept }) => ({
      num_total: 1000 + ((kept.get('smsBought') as number | undefined) ?? 0),
      num_consume: 380,
    })),
    'GET sms.recharge.rule.find': takes(['slug=tamblo-sms'], () => [
      { id: 1, amount: 1000, fee: 6000 },
      { id: 2, amount: 5000, fee: 27_500 },
    ]),
    'POST sms.recharge.pay': takes(
      ['slug=tamblo-sms', 'secret=stand-in', 'money', 'num', 'name', 'operator'],
      ({ body }, world) => {
        const uuid = `sms-${world.issue()}`;
        world.kept.set(`smsOrder/${uuid}`, { ...body, isPaid: false });
        return { uuid, alipay_form: paymentForm(world, uuid) };
      },
    ),
    'GET sms.recharge.order.read': takes(['uuid'], ({ query }, world) => ({
      pay_order_status: smsOrder(world, query.uuid)?.isPaid ? 1 : 0,
    })),
    'POST support.authorization.create': ({ account }, world) => {
      const authorization = {
        create_at: world.time(),
        expire_at: stamp(world.clock() + 2 * DAY),
        share_code: '846201',
      };
      world.kept.set(`support/${account.userId}`, authorization);
      return authorization;
    },
    'GET support.authorization.read': ({ account }, { kept }) => kept.get(`support/${account.userId}`),
    'POST support.authorization.cancel': ({ account }, { kept }) => void kept.delete(`support/${account.userId}`),
    'POST user.cancel': ({ account }, world) => {
      world.accounts = world.accounts.filter(({ userCode }) => userCode !== account.userCode);
    },
  },
});
