import dayjs, { type Dayjs } from 'dayjs';
import { average, percent } from '../../amounts';
import { type Handler, type Incoming, numberedPage, Refusal, takes } from '../../area';
import { type Bill, tillOf } from '../../bill';
import { before } from '../../clock';
import type { Fields } from '../../documents';
import { daysBetween } from '../../periods';
import { salesOf } from '../../sales';
import { billsOn } from '../../seed/bills';
import { HEAD_OFFICE } from '../../seed/documents';
import { picture } from '../../seed/pictures';
import type { World } from '../../world';
import { branchesById, memberPhone } from './asked';

const QUERY = ['branchIds', 'commentTimeFrom', 'commentTimeTo'] as const;

/** The till with a camera. */
const TILL = '1号收银台';

const PICTURES = [`${picture('鲜', '0101')}#.png`, `${picture('袋', '0102')}#.png`];
const COMMENTS = [
  { commentGrade: 5, commentContent: '很好', commentPic: [] },
  { commentGrade: 4, commentContent: '收银很快', commentPic: [] },
  { commentGrade: 5, commentContent: '', commentPic: [] },
  { commentGrade: 5, commentContent: '下次还来', commentPic: PICTURES.slice(0, 1) },
  { commentGrade: 3, commentContent: '排队久了一点', commentPic: [] },
  { commentGrade: 4, commentContent: '', commentPic: [] },
  { commentGrade: 1, commentContent: '', commentPic: PICTURES },
];

/** Returns what a displeased member says about the goods of a bill. */
const complaint = ({ lines }: Bill): string => {
  const fresh = lines.find(({ item }) => item.itemWeightFlag)?.item;
  return fresh ? `${fresh.itemName.replace(fresh.itemSpec ?? '', '')}不新鲜` : '价格标签和收银不一致';
};

/** Returns the comments of two members on each day. */
const commentsIn = (branchNum: number, days: Dayjs[], world: World): Fields[] =>
  days
    .flatMap((day) => {
      const bills = billsOn(branchNum, day).filter(
        (bill) => bill.member !== undefined && bill.channel === 'SHOP' && tillOf(bill) === TILL,
      );
      return [bills[10], bills[20]].flatMap((bill, i) => {
        if (!bill) return [];
        const { orderNo, orderTime, member = 0 } = bill;
        const comment = COMMENTS[(day.diff('2020-01-01', 'day') * 2 + branchNum + i) % COMMENTS.length]!;
        return {
          ...comment,
          ...(comment.commentGrade === 1 && { commentContent: complaint(bill) }),
          id: orderNo,
          commentTime: dayjs(orderTime).add(3, 'minute').format('YYYY-MM-DD HH:mm:ss'),
          orderTime,
          orderRefId: orderNo,
          customerPhone: memberPhone(branchNum, member),
        };
      });
    })
    .filter(({ commentTime }) => commentTime <= world.time());

/** Returns the requested branches. Head office, which has no tills, stands for all shops. */
function askedShops({ body, account }: Incoming, world: World) {
  const asked = branchesById(world, account, body.branchIds);
  return asked.some(({ branchNum }) => branchNum === HEAD_OFFICE) ? world.branches : asked;
}

const commentsOf = (incoming: Incoming, world: World): Fields[] => {
  const days = daysBetween(incoming.body.commentTimeFrom, incoming.body.commentTimeTo);
  return askedShops(incoming, world)
    .flatMap(({ branchNum }) => commentsIn(branchNum, days, world))
    .sort((one, other) => one.commentGrade - other.commentGrade || (one.commentTime < other.commentTime ? 1 : -1));
};

const averageGrade = (comments: Fields[]): number =>
  Math.round(
    average(
      comments.reduce((sum, { commentGrade }) => sum + commentGrade, 0),
      comments.length,
    ) * 10,
  ) / 10;

const isAsked = (wanted: boolean | undefined, has: boolean): boolean => wanted === undefined || wanted === has;

const coupon = {
  barcode: 'YHQ20260001',
  couponType: { name: '满50减10', category: 'MONEY', randomValueFlag: false, sceneCode: 3 },
  value: 10,
  salePrice: 1,
  detailState: 'IN_TIME',
  phone: '13800138000',
  activityDetail: { activityName: '会员日' },
  branches: [],
  exceptionBranches: [{ name: '大学城店' }],
  createUserCenterBranchName: '人民路店',
};
const coupons: Fields[] = [
  coupon,
  {
    ...coupon,
    barcode: 'YHQ20260002',
    couponType: { name: '水果八折', category: 'DISCOUNT', discount: 8 },
    phone: null,
  },
];

/** Comments of members on their purchases, and the coupons that they bring. */
export const commentCalls: Record<string, Handler> = {
  'POST quorix.crm.business.customer.order.comment.sum': takes(QUERY, (incoming, world) => {
    const comments = commentsOf(incoming, world);
    const grades = [5, 4, 3, 2, 1, 0].map((commentGrade) => ({
      commentGrade,
      commentGradeCount: comments.filter((comment) => comment.commentGrade === commentGrade).length,
    }));
    const days = daysBetween(incoming.body.commentTimeFrom, incoming.body.commentTimeTo);
    const shops = askedShops(incoming, world);
    const orders = salesOf(
      shops.map(({ branchNum }) => branchNum),
      days,
    ).memberOrderCount;
    const avgCommentGrade = averageGrade(comments);
    const isBetter = ({ branchNum }: Fields) => averageGrade(commentsIn(branchNum, days, world)) > avgCommentGrade;
    return {
      avgCommentGrade,
      commentCount: comments.length,
      customerOrderCount: orders,
      orderCommentProportion: percent(comments.length, orders),
      branchRanking: shops.length === 1 && comments.length ? world.branches.filter(isBetter).length + 1 : null,
      commentProportionDetails: grades,
    };
  }),
  'POST quorix.crm.business.customer.order.comment.page': takes(
    [
      ...QUERY,
      'pageSize',
      'pageNumber',
      'commentGrades',
      'uploadContent',
      'uploadPic',
      { orders: ['direction=ASC', 'direction=DESC', 'property=comment_grade', 'property=comment_time'] },
    ],
    (incoming, world) => {
      const { commentGrades, uploadContent, uploadPic } = incoming.body;
      const found = commentsOf(incoming, world).filter(
        ({ commentGrade, commentContent, commentPic }) =>
          (!commentGrades || commentGrades.includes(commentGrade)) &&
          isAsked(uploadContent, !!commentContent) &&
          isAsked(uploadPic, commentPic.length > 0),
      );
      return { content: numberedPage(found, incoming.body) };
    },
  ),
  'GET quorix.crm.business.coupon.readbybarcode': takes(['barcode'], ({ query }, { clock }) => {
    const found = coupons.find(({ barcode }) => barcode === query.barcode);
    if (!found) throw new Refusal('优惠券不存在');
    return {
      ...found,
      createAt: before(clock(), 10, '10:00:00'),
      availStart: before(clock(), 10, '00:00:00'),
      availEnd: before(clock(), -20, '23:59:59'),
    };
  }),
};
