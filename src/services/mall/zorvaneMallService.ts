import { type FilePart, fileForm } from '#/services/http/fileForm';
import { type MallEnvelope, type MallOption, type MallPage, mall, whole } from '#/services/mall/mall';
import { product } from '#/services/numbers/round';
import { buildTree } from '#/services/rules/tree';
import { $t } from '#/services/text/intl';

interface Named {
  id: number;
  name: string;
}

const optionOf = ({ id, name }: Named): MallOption => ({ label: name, value: id });

// Group-chain promotions

/** A promotion as the mall stores it. */
interface StoredPromotion {
  branches?: Named[];
  member_discount_params?: { discount?: number; [field: string]: unknown }[];
  /** Share of the price that points may pay. */
  point_max_ratio?: number;
  [field: string]: unknown;
}

type Promotion = Omit<StoredPromotion, 'branches'> & { branches: MallOption[] };

export const getOrders = mall.post<MallEnvelope<MallPage<StoredPromotion>>, object>('groupchainpromotion.page', whole);

/** The promotion as its form shows it: branches to choose from, discounts in tenths, points in per cent. */
export const getOrder = mall.get<Promotion, { id: number }>('groupchainpromotion.read', {
  read: (promotion: StoredPromotion) => ({
    ...promotion,
    branches: (promotion.branches ?? []).map(optionOf),
    member_discount_params: promotion.member_discount_params?.map((each) => ({
      ...each,
      discount: product(each.discount ?? 1, 10),
    })),
    point_max_ratio: product(promotion.point_max_ratio ?? 1, 100),
  }),
});

export const saveActivity = mall.post<MallEnvelope, object>('groupchainpromotion.save', whole);
export const auditedSaveActivity = mall.post<MallEnvelope, object>('groupchainpromotion.audited.save', whole);
export const breakOrder = mall.post<MallEnvelope, object>('groupchainpromotion.cancel', whole);
export const deleteOrder = mall.post<MallEnvelope, object>('groupchainpromotion.delete', whole);
export const groupPromotionSummary = mall.get<MallEnvelope, object>('groupchainpromotion.summary', whole);
export const groupChainDistributionPromotionFind = mall.post<MallEnvelope, object>(
  'groupchaindistribution.promotion.find',
  whole,
);
export const groupChainDistributionPromotionDetailFind = mall.get<MallEnvelope, object>(
  'groupchaindistribution.promotion.detail.find',
  whole,
);
export const groupChainDistributionPromotionDistribute = mall.post<MallEnvelope, object>(
  'groupchaindistribution.distribute',
  whole,
);

// Options of promotion forms

interface CouponQuery {
  select_coupon_ids?: number[];
  /** The one that the form is editing stays to choose. */
  select_coupon_id?: number;
  [filter: string]: unknown;
}
export const couponLabelPage = mall.postList<MallOption, CouponQuery>('coupontype.page', {
  read: (coupons: Named[], { select_coupon_ids = [], select_coupon_id }) =>
    coupons.filter(({ id }) => id === select_coupon_id || !select_coupon_ids.includes(id)).map(optionOf),
});

interface MemberLabel {
  label_id: number;
  label_name: string;
}
export const memberLabelPage = mall.postList<MallOption & { key: number }, object>('memberlabel.page', {
  read: (labels: MemberLabel[]) =>
    labels.map(({ label_id, label_name }) => ({ key: label_id, label: label_name, value: label_id })),
});

interface PresentQuery {
  selectedIds?: number[];
  [filter: string]: unknown;
}
export const presentLabelPage = mall.postList<MallOption, PresentQuery>('present.page', {
  write: ({ selectedIds: _, ...query }) => query,
  read: (presents: Named[], { selectedIds = [] }) =>
    presents.filter(({ id }) => !selectedIds.includes(id)).map(optionOf),
});

export const getMemberList = mall.getList<MallOption>('merchant.viperlevel.find', {
  read: (levels: { name: string; member_level: number }[]) =>
    levels.map(({ name, member_level }) => ({ label: name, value: member_level })),
});

/** A branch of the mall, ready to be chosen. */
export type MallBranch = Named & MallOption & { [field: string]: unknown };
export const getbranches = mall.postList<
  MallBranch,
  { page_number: number; page_size: number; [filter: string]: unknown }
>('branch.page', {
  read: (branches: Named[]) => branches.map((branch) => ({ ...branch, ...optionOf(branch) })),
});

const expressTemplateType = (): Record<string, string> => ({
  UNIFIED: $t({ defaultMessage: '统一运费' }),
  WEIGHT: $t({ defaultMessage: '按重量' }),
  AMOUNT: $t({ defaultMessage: '按件数' }),
});
interface ExpressTemplate {
  id: number;
  template_name: string;
  template_type: string;
}
export const getExpressTemplate = mall.getList<ExpressTemplate & MallOption>('express.template', {
  read: (templates: ExpressTemplate[]) =>
    templates.map((each) => ({
      ...each,
      label: `${each.template_name}(${expressTemplateType()[each.template_type] ?? ''})`,
      value: each.id,
    })),
});

// Goods

interface GoodsGroup extends Named {
  parent_id?: number;
}
export const getGoodsCategories = mall.getList<GoodsGroup>('product.group.find', {
  write: () => ({ is_count: false }),
});

export interface GoodsGroupNode {
  key: string;
  label: string;
  children: GoodsGroupNode[];
}
export const getCategories = async (): Promise<GoodsGroupNode[]> =>
  buildTree<GoodsGroup, GoodsGroupNode>(await getGoodsCategories(), {
    id: ({ id }) => id,
    parent: ({ parent_id }) => parent_id || undefined,
    node: ({ id, name }, children) => ({ key: String(id), label: name, children }),
  });

export const getItemsByCategory = mall.postList<object, object>('variant.page');

// Pictures and films

export const folderCreate = mall.post<MallEnvelope, object>('resource.folder.create', whole);
/** Lets a film go straight to the object storage. */
export const getOSSSignature = mall.post<Record<string, string>, object>('resource.video.signature');

const LARGEST = 10 * 1024 * 1024;
export interface MallPicture extends FilePart {
  size?: number;
}
interface Upload {
  files: MallPicture[];
}

const ACCEPT = { Accept: 'application/json' };
/** Answers the addresses of the stored pictures. */
const upload = (path: string) => {
  const sendForm = mall.postList<string, FormData>(path, { headers: ACCEPT });
  return async ({ files }: Upload, extra: Record<string, string | number> = {}) => {
    const tooLarge = files.findIndex(({ size = 0 }) => size > LARGEST);
    if (tooLarge >= 0) throw new Error($t({ defaultMessage: '第{place}张图片大小已超10M' }, { place: tooLarge + 1 }));
    return sendForm(await fileForm(extra, 'files', files));
  };
};
export const uploadImages = upload('resource.batchsimpleupload');
/** The same into the resource library. */
export const uploadImagesToSource = upload('resource.batchupload');
