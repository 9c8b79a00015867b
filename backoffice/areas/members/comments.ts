import { type Handler, type Incoming, Refusal, takes } from '../../area';
import { before } from '../../clock';
import type { Fields } from '../../documents';
import { picture } from '../../seed/pictures';
import { periodsOf } from '../../seed/sales';
import type { World } from '../../world';
import { billNumber, branchesById, memberPage } from './asked';

const QUERY = ['branchIds', 'commentTimeFrom', 'commentTimeTo'] as const;

const WORDS = ['苹果不新鲜', '', '收银很快', '排队久了一点', '很好', '下次还来'];
const PICTURES = [`${picture('果', '0101')}#.png`, `${picture('袋', '0102')}#.png`];

/** Two comments a day; every third has pictures. */
const commentsOf = ({ body, account }: Incoming, world: World): Fields[] => {
  const { days } = periodsOf({ dateFrom: body.commentTimeFrom, dateTo: body.commentTimeTo });
  return branchesById(world, account, body.branchIds)
    .flatMap(({ branchNum }) =>
      days.flatMap((day, place) =>
        ['09:12:05', '18:05:44'].map((time, i) => ({
          id: place * 2 + i + 1,
          commentTime: `${day.format('YYYY-MM-DD')} 21:00:00`,
          orderTime: `${day.format('YYYY-MM-DD')} ${time}`,
          orderRefId: billNumber(branchNum, day, time),
          customerPhone: `1380013${8000 + branchNum * 10 + i}`,
          commentGrade: (place * 2 + i) % 6,
          commentContent: WORDS[(place * 2 + i) % 6],
          commentPic: (place * 2 + i) % 3 === 0 ? PICTURES : [],
        })),
      ),
    )
    .filter(({ commentTime }) => commentTime <= world.time())
    .sort((one, other) => one.commentGrade - other.commentGrade || other.commentTime.localeCompare(one.commentTime));
};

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
    return {
      avgCommentGrade: 2.5,
      commentCount: comments.length,
      customerOrderCount: comments.length * 8,
      orderCommentProportion: 12.5,
      branchRanking: 2,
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
      { orders: ['direction', 'property'] },
    ],
    (incoming, world) => {
      const { commentGrades, uploadContent, uploadPic } = incoming.body;
      const found = commentsOf(incoming, world).filter(
        ({ commentGrade, commentContent, commentPic }) =>
          (!commentGrades || commentGrades.includes(commentGrade)) &&
          isAsked(uploadContent, !!commentContent) &&
          isAsked(uploadPic, commentPic.length > 0),
      );
      return { content: memberPage(found, incoming.body) };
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
