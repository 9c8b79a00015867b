import { type Account, area, type Handler, inOrder, MALL_PAGE, numberedPage, takes } from '../area';
import { serviceCode } from '../outsidePages';
import { mallAuthorities } from '../seed/privileges';
import { ownStores, shownStore } from './mallRecords';

const named = (names: readonly string[]) => names.map((name) => ({ name }));

/** The version of the mall that the company has bought, and the rights of the account. */
export const mallVersion = ({ mallRights }: Account) => ({
  version: '旗舰版',
  user_authorities: named(mallRights?.map((right) => `Tamblo零售APP-${right}`) ?? mallAuthorities),
  system_authorities: named(mallAuthorities),
});

interface Paged {
  page_number?: number;
  page_size?: number;
  orders?: Parameters<typeof inOrder>[1];
}
/** Returns a page in the requested order. `shown` makes the rows that are sent. Pages of the mall are counted from 1. */
export const mallPage = <Row extends object, Shown = Row>(
  rows: Row[],
  asked: Paged,
  shown = (row: Row) => row as unknown as Shown,
) => ({
  content: numberedPage(inOrder(rows, asked.orders), asked).map((row) => shown(row)),
  total_elements: rows.length,
});

/** Whether a moment lies in a period. Without a period, or with an empty one, every moment does. */
export const isWithin = ([from = '', to = '9']: readonly string[] = [], at: string): boolean => at >= from && at <= to;

/** Returns a short list page by page. */
const pageOf =
  (rows: object[]): Handler =>
  ({ body }) =>
    mallPage(rows, body);

export const mallBasics = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET versionauthority.wrapauthorities': ({ account }) => mallVersion(account),

    'GET appuserbranch.read': ({ account }, world) => {
      const [{ id, name, show_name } = {}] = ownStores(account, world);
      return (
        world.kept.get(`mall-branch/${account.userId}`) ?? { id, name, show_name, all_branch: !account.branchNums }
      );
    },
    'POST appuserbranch.save': takes(['id', 'all_branch'], ({ body, account }, { kept, branches }) => {
      const store = branches.find(({ branchUserCenterId }) => branchUserCenterId === body.id);
      const own = { ...body, name: store?.branchName };
      kept.set(`mall-branch/${account.userId}`, own);
      return own;
    }),
    'POST selfshippedcode.read': takes(['branch_id'], ({ query }, { kept }) =>
      kept.get(`pick-up-code/${query.branch_id}`),
    ),
    'POST selfshippedcode.create': takes(['branch_id', 'deadline'], ({ body }, { kept, issue }) => {
      const code = { code: String(880_000 + issue()), deadline: body.deadline };
      kept.set(`pick-up-code/${body.branch_id}`, code);
      return code;
    }),

    'POST coupontype.page': takes(
      ['except_categories', 'enable', 'select_coupon_ids', 'select_coupon_id', ...MALL_PAGE],
      pageOf(['满50减5', '满100减12', '生鲜8折'].map((name, i) => ({ id: i + 1, name }))),
    ),
    'POST memberlabel.page': takes(
      [...MALL_PAGE],
      pageOf(['新客', '常客', '宝妈'].map((label_name, i) => ({ label_id: i + 1, label_name }))),
    ),
    'POST present.page': takes(
      ['effective_states', ...MALL_PAGE],
      pageOf(['帆布袋', '保温杯'].map((name, i) => ({ id: i + 1, name }))),
    ),
    'GET merchant.viperlevel.find': () => ['普通会员', '金卡会员'].map((name, i) => ({ name, member_level: i + 1 })),
    'POST branch.page': takes(['enable', 'name', ...MALL_PAGE], ({ body, account }, world) =>
      mallPage(
        ownStores(account, world)
          .filter(({ name }) => !body.name || name.includes(body.name))
          .map(shownStore),
        body,
      ),
    ),
    'GET express.template': () => [
      { id: 1, template_name: '默认', template_type: 'WEIGHT' },
      { id: 2, template_name: '包邮', template_type: 'UNIFIED' },
    ],
    // There is no mini-program, so any code will do.
    'POST share.code.url': takes(['page', 'query'], () => serviceCode),
    'GET share.code.version': () => ({ version: '24.11.2501' }),
    'POST resource.watermark': takes(
      ['image_url', 'image_width', 'image_height', 'mode', 'watermark_details'],
      ({ body }) => body.image_url,
    ),
  },
});
