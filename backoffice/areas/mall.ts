import { area, type Handler, MALL_PAGE, Refusal, takes } from '../area';
import { mallAuthorities } from '../seed/privileges';
import type { World } from '../world';
import { mallStores } from './mallRecords';

const rights = mallAuthorities.map((name) => ({ name }));

interface Paged {
  page_number?: number;
  page_size?: number;
}
/** The mall counts pages from 1. */
export const mallPage = <Row>(rows: Row[], { page_number = 1, page_size = 20 }: Paged) => ({
  content: rows.slice((page_number - 1) * page_size, page_number * page_size),
  total_elements: rows.length,
});
/** A short list that is asked for page by page. */
const pageOf =
  (rows: object[]): Handler =>
  ({ body }) =>
    mallPage(rows, body);

const promotion = ({ promotions }: World, id: unknown) => {
  const found = promotions.find((each) => each.id === Number(id));
  if (!found) throw new Refusal('活动不存在');
  return found;
};

/** The fields of a group-chain promotion. */
const PROMOTION = [
  'id',
  'name',
  'memo',
  'state',
  'price',
  'effective_state',
  'start_time',
  'end_time',
  'branch_range_type',
  'branches',
  'branch_ids',
  'products',
  'pick_types',
  'express_template_id',
  'express_template_name',
  'pick_date_type',
  'promise_start',
  'promise_end',
  'after_distributed_days',
  'auto_call',
  'enable_basic_inventory',
  'pay_types',
  'point_max_ratio',
  'start_money',
  'coupon_disable',
  'new_member_discount_money',
  'new_member_order_limit',
  'full_discount_params',
  'member_discount_params',
  'we_com_discount_param',
  'group_count',
  'group_person_count',
  'group_following',
  'member_labels',
  'member_levels',
  'we_com_limit',
  'marked_member_labels',
  'push_start_remind_message',
  'poster',
  'introduction',
  'image',
  'enable_rich_text',
  'multi_image',
  'show_group',
  'dis_show_type',
  'show_star_levels',
  'live_platforms',
  'audit',
] as const;

/** What a promotion that runs may still change is saved by a call of its own. */
const savePromotion =
  (state: string): Handler =>
  ({ body }, world) => {
    if (!body.id) {
      world.promotions.unshift({ ...body, id: 100 + world.issue(), effective_state: 'NOT_YET' });
      return;
    }
    const known = promotion(world, body.id);
    if (known.effective_state !== state) throw new Refusal('活动状态已改变，请刷新后重试');
    Object.assign(known, body);
  };

export const mall = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET versionauthority.wrapauthorities': () => ({
      version: '旗舰版',
      user_authorities: rights,
      system_authorities: rights,
    }),

    'GET appuserbranch.read': ({ account }, { kept }) =>
      kept.get(`mall-branch/${account.userId}`) ?? { id: 911, name: '人民路店', all_branch: !account.branchNums },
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

    'POST groupchainpromotion.page': takes(
      ['name', 'effective_states', 'branch_ids', 'created_at', 'orders', ...MALL_PAGE],
      ({ body }, { promotions }) => {
        const { name = '', effective_states = [] } = body;
        const isAsked = (each: World['promotions'][number]) =>
          each.name.includes(name ?? '') &&
          (!effective_states?.length || effective_states.includes(each.effective_state));
        return mallPage(promotions.filter(isAsked), body);
      },
    ),
    'GET groupchainpromotion.read': takes(['id'], ({ query }, world) => promotion(world, query.id)),
    'POST groupchainpromotion.save': takes(PROMOTION, savePromotion('NOT_YET')),
    'POST groupchainpromotion.audited.save': takes(PROMOTION, savePromotion('IN_TIME')),
    'POST groupchainpromotion.cancel': takes(['id'], ({ body }, world) => {
      promotion(world, body.id).effective_state = 'EXPIRED';
    }),
    'POST groupchainpromotion.delete': takes(['id'], ({ body }, world) => {
      const { id, effective_state } = promotion(world, body.id);
      if (effective_state !== 'NOT_YET') throw new Refusal('活动已开始，不能删除');
      world.promotions = world.promotions.filter((each) => each.id !== id);
    }),
    'GET groupchainpromotion.summary': takes(['promotion_id'], ({ query }, world) => ({
      order_count: 26,
      customer_count: 21,
      products: promotion(world, query.promotion_id).products.map((product) => ({
        ...product,
        show_name: product.product_name,
        sold_amount: 12,
        order_count: 9,
        customer_count: 8,
        order_money_summary: 12 * (product.price ?? 0),
        shipped_product_amount: 8,
        shipped_order_count: 6,
        un_shipped_product_amount: 4,
      })),
    })),
    'POST groupchaindistribution.promotion.find': takes(['branch_id', 'pending', 'promotion_name'], ({ body }, world) =>
      world.promotions
        .filter(({ id, effective_state }) => {
          const arrived = world.kept.has(`arrived/${body.branch_id}/${id}`);
          return effective_state !== 'NOT_YET' && (body.pending ?? !arrived) === !arrived;
        })
        .map(({ id, name, end_time }) => ({
          promotion_id: id,
          promotion_name: name,
          promotion_end: end_time,
          distributed_at: world.kept.get(`arrived/${body.branch_id}/${id}`),
          sum_of_order: 26,
          sum_of_un_pick_order: 10,
          sum_of_picked_order: 16,
          param: { after_distributed_days: 3 },
        })),
    ),
    'GET groupchaindistribution.promotion.detail.find': takes(['promotion_id', 'branch_id'], ({ query }, world) =>
      promotion(world, query.promotion_id).products.map((product) => ({
        ...product,
        sum_of_amount: 12,
        sum_of_un_pick_amount: 4,
        sum_of_pick_amount: 8,
      })),
    ),
    'POST groupchaindistribution.distribute': takes(
      ['branch_id', 'promotion_id'],
      ({ body }, world) => void world.kept.set(`arrived/${body.branch_id}/${body.promotion_id}`, world.time()),
    ),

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
    'POST branch.page': takes(['enable', 'name', ...MALL_PAGE], ({ body }, world) =>
      mallPage(
        mallStores(world).filter(({ name }) => !body.name || name.includes(body.name)),
        body,
      ),
    ),
    'GET express.template': () => [
      { id: 1, template_name: '默认', template_type: 'WEIGHT' },
      { id: 2, template_name: '包邮', template_type: 'UNIFIED' },
    ],
    'POST share.code.url': takes(['page', 'query'], (_, { url }) => `${url}/share-code.png`),
    'GET share.code.version': () => ({ version: 'release' }),
    'POST resource.watermark': takes(
      ['image_url', 'image_width', 'image_height', 'mode', 'watermark_details'],
      ({ body }) => body.image_url,
    ),
  },
});
