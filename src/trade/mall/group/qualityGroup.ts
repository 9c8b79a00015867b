import { pickOptions } from '#/components/picker/pickers';
import { type MallOption, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import { hasName } from '#/trade/mall/activity/activityChecks';
import type { ActivityCheck, ActivityKind } from '#/trade/mall/activity/activityKind';
import {
  copied,
  GROUP_RUNNING,
  type GroupActivity,
  groupBody,
  groupFixed,
  groupOnceBegun,
  groupSummary,
  groupVerb,
  isByDays,
  newGroup,
  openGroup,
  pictureText,
} from '#/trade/mall/group/groupActivity';
import { hasDays, priceChecks, saleChecks, termChecks } from '#/trade/mall/group/groupChecks';
import type { MediaAddress } from '#/trade/mall/media/uploads';
import type { Attached, AttachInfo } from '#/trade/mall/poster/poster';

interface QualityGoods extends ActivityGoods {
  /** The line stands at the top. */
  top_show?: boolean;
  image_style?: string;
}

export interface QualityGroup extends GroupActivity {
  products?: QualityGoods[];
  /** Of the brand. */
  logo?: MediaAddress | null;
  top_image?: MediaAddress | null;
  /** Floats above the page. */
  video?: MediaAddress | null;
  delivery_time?: string;
  enable_customer_service?: boolean;
  show_lining_price?: boolean;
  disable_point_discount?: boolean;
  group_position?: number | null;
  /** When riders come. The app doesn't change it. */
  delivery_appointment_settings?: object;
}

/** Labels, promises and fan groups that a page can show. */
const getHhtAttachInfo = mall.postList<AttachInfo, { type: string }>('qualitygrouppurchasepromotion.attachinfo.find');

/** Its content comes as text or as a record. */
const optionOf = ({ id, content, ...rest }: AttachInfo): AttachOption => {
  const known = typeof content === 'string' ? (JSON.parse(content) as AttachInfo['content']) : content;
  return { ...rest, id, content: known, value: id as number, label: known?.name ?? '' };
};
type AttachOption = AttachInfo & MallOption;

/** What a block of the page shows; only labels can be several. */
export const pickAttached = (chosen: readonly AttachInfo[], type: Attached): Promise<AttachInfo[] | undefined> =>
  pickOptions<number>({
    title: $t({ defaultMessage: '标签/承诺/加粉' }),
    value: chosen.map(optionOf),
    multiple: type === 'label',
    fetch: async () => (await getHhtAttachInfo({ type: type.toUpperCase() })).map(optionOf),
  }) as Promise<AttachInfo[] | undefined>;

const newQualityGroup = (): QualityGroup => ({
  ...newGroup(),
  branch_range_type: 'SELECTED',
  logo: '',
  top_image: null,
  video: null,
  delivery_time: '',
  enable_customer_service: false,
  show_lining_price: false,
  disable_point_discount: false,
  group_position: null,
});

const anyTime = {
  interval: 1,
  min_appointment_time_unit: null,
  min_appointment_time: null,
  max_appointment_value_unit: null,
  max_appointment_value: null,
  times: null,
};

/** A new variant looks like the others of its goods. One that has joined mixed goods since is the same line. */
export const likeItsGoods =
  (lines: readonly QualityGoods[]) =>
  (line: QualityGoods): QualityGoods => {
    const known = lines.find(({ variant_id }) => variant_id === line.variant_id);
    if (known) return known;
    const like = lines.find(({ mix_product_id, product_id }) =>
      mix_product_id ? mix_product_id === line.mix_product_id : product_id === line.product_id,
    );
    return { ...line, multiple: 1, image_style: like?.image_style ?? 'SINGLE', top_show: like?.top_show ?? true };
  };

const hasLogo: ActivityCheck<QualityGroup> = ({ record }) =>
  pictureText(record.logo) ? undefined : $t({ defaultMessage: '请选择品牌logo' });
const hasPickTime: ActivityCheck<QualityGroup> = ({ record }) =>
  isByDays(record) && !record.after_distributed_time
    ? $t({ defaultMessage: '请选择门店确认收货后截止提货时间' })
    : undefined;

/** 好货团: a brand shows its goods on a page of its own. */
export const qualityGroup: ActivityKind<QualityGroup> = {
  right: '好货团',
  verb: groupVerb,
  noun: () => $t({ defaultMessage: '好货团活动' }),
  list: 'zorvane/zorvane-hht/orders',
  editor: 'zorvane/zorvane-hht/detail',
  calls: activityCalls<QualityGroup>('qualitygrouppurchasepromotion'),

  begin: newQualityGroup,
  open: (stored) => {
    const opened = openGroup(stored);
    return {
      ...opened,
      branch_range_type: stored.branch_range_type || 'SELECTED',
      products: opened.products?.map((line) => ({
        ...line,
        top_show: line.top_show !== false,
        image_style: line.image_style || 'SINGLE',
      })),
    };
  },
  copy: (stored) => copied(stored, newQualityGroup()),
  checks: [hasName, hasLogo, ...saleChecks, hasDays, hasPickTime, ...termChecks, ...priceChecks],
  summary: groupSummary,
  body: (record) => ({
    ...groupBody(record),
    logo: pictureText(record.logo),
    top_image: pictureText(record.top_image),
    video: pictureText(record.video),
    after_distributed_time: isByDays(record) ? record.after_distributed_time : null,
    delivery_appointment_settings: record.pick_types?.includes('DELIVERY')
      ? (record.delivery_appointment_settings ?? anyTime)
      : undefined,
  }),
  running: [...GROUP_RUNNING, 'after_distributed_time', 'video', 'logo', 'top_image'],
  onceBegun: groupOnceBegun,
  fixed: () => ({
    ...groupFixed(),
    show_star_levels: $t({ defaultMessage: '展示评价' }),
    delivery_time: $t({ defaultMessage: '配送时间' }),
    enable_customer_service: $t({ defaultMessage: '展示客服' }),
    show_lining_price: $t({ defaultMessage: '展示划线价' }),
    disable_point_discount: $t({ defaultMessage: '积分抵扣' }),
    group_position: $t({ defaultMessage: '入群位置' }),
  }),
};
