import { picked } from '#/components/form/formRows';
import { pickOptions } from '#/components/picker/pickers';
import { type MallOption, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { nameField } from '#/trade/mall/activity/commonFields';
import { numberRows, switchRows } from '#/trade/mall/activity/rows';
import {
  copied,
  type GroupActivity,
  groupSummary,
  groupVerb,
  type ListedGroup,
  newGroup,
  openGroup,
  pictureText,
} from '#/trade/mall/group/groupActivity';
import { groupGoods, pickUpProblem, saleFields, termFields, waysField } from '#/trade/mall/group/groupFields';
import { type PickWay, pickWays } from '#/trade/mall/group/pickWays';
import { modeOf, pickDatesBody, windowField } from '#/trade/mall/group/pickWindow';
import type { MediaAddress } from '#/trade/mall/media/uploads';
import { type Attached, type AttachInfo, withContent } from '#/trade/mall/poster/poster';

interface QualityGoods extends ActivityGoods {
  /** The line stands at the top. */
  top_show?: boolean;
  image_style?: string;
}

export interface QualityGroup extends GroupActivity {
  products?: QualityGoods[];
  /** The logo of the brand. */
  logo?: MediaAddress;
  top_image?: MediaAddress | null;
  /** A film that floats above the page. */
  video?: MediaAddress | null;
  delivery_time?: string;
  enable_customer_service?: boolean;
  show_lining_price?: boolean;
  disable_point_discount?: boolean;
  group_position?: number | null;
  /** The delivery times of riders. Passed on unchanged. */
  delivery_appointment_settings?: object;
}

const waysOffered = () =>
  optionsOf({
    SELF_PICK: $t({ defaultMessage: '自提' }),
    DELIVERY: $t({ defaultMessage: '配送' }),
  }) as MallOption<PickWay>[];

/** Labels, promises and fan groups that a page can show. */
const getHhtAttachInfo = mall.postList<AttachInfo, { type: string }>('qualitygrouppurchasepromotion.attachinfo.find');

const optionOf = (stored: AttachInfo): AttachOption => {
  const known = withContent(stored);
  return { ...known, value: known.id as number, label: known.content?.name ?? '' };
};
type AttachOption = AttachInfo & MallOption;

/** Lets the user choose the contents of a block. Only labels can have several. */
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

/** Gives a new variant the settings of its product's other lines. Joining mixed goods doesn't make a new line. */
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

/** 好货团: a brand shows its goods on a page of its own. */
export const qualityGroup = activityKind<QualityGroup, ListedGroup>({
  right: '好货团',
  verb: groupVerb,
  noun: () => $t({ defaultMessage: '好货团活动' }),
  list: 'zorvane/zorvane-hht/orders',
  editor: 'zorvane/zorvane-hht/detail',
  object: 'qualitygrouppurchasepromotion',
  readRecord: mall.post<QualityGroup | undefined, number>('qualitygrouppurchasepromotion.read', {
    query: (id) => ({ id }),
    write: () => ({}),
  }),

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
  summary: groupSummary,
  fields: (held) => {
    const { record } = held;
    const { after_distributed_time: time, pick_types = [], delivery_appointment_settings: appointments } = record;
    const isByShop = modeOf(record) === 'distributed_days';
    const chooseWays = () =>
      picked(
        pickOptions<PickWay>({
          title: $t({ defaultMessage: '配送方式' }),
          value: pick_types.map((value) => ({ value, label: pickWays()[value] })),
          fetch: async () => waysOffered(),
        }),
        (_, chosen) => ({ pick_types: chosen.map(({ value }) => value) }),
      );
    return {
      name: nameField(record, 50),
      logo: {
        isOpen: true,
        picture: { title: $t({ defaultMessage: '品牌logo（必填）' }), none: '' },
        check: () => !pictureText(record.logo) && $t({ defaultMessage: '请选择品牌logo' }),
        sent: () => ({ logo: pictureText(record.logo) }),
      },
      video: {
        isOpen: true,
        picture: { title: $t({ defaultMessage: '悬浮视频' }), kind: 'video' },
        sent: () => ({ video: pictureText(record.video) }),
      },
      top_image: {
        isOpen: true,
        picture: { title: $t({ defaultMessage: '顶部图片' }), none: '' },
        sent: () => ({ top_image: pictureText(record.top_image) }),
      },
      ...saleFields(held),
      pick_types: waysField(record, chooseWays),
      promise_start: {
        ...windowField(record, true),
        check: () =>
          pickUpProblem(record) || (isByShop && !time && $t({ defaultMessage: '请选择门店确认收货后截止提货时间' })),
        sent: () => ({ ...pickDatesBody(record), after_distributed_time: isByShop ? time : null }),
      },
      ...termFields(held),
      delivery_time: {
        type: 'text',
        title: $t({ defaultMessage: '配送时间' }),
        placeholder: $t({ defaultMessage: '输入配送时间' }),
        field: 'delivery_time',
      },
      delivery_appointment_settings: {
        sent: () => ({
          delivery_appointment_settings: pick_types.includes('DELIVERY') ? (appointments ?? anyTime) : undefined,
        }),
      },
      ...switchRows({
        disable_point_discount: $t({ defaultMessage: '禁用积分抵扣' }),
        enable_customer_service: $t({ defaultMessage: '展示客服' }),
        show_lining_price: $t({ defaultMessage: '展示划线价' }),
      }),
      ...numberRows('choice', record, { group_position: $t({ defaultMessage: '入群位置' }) }),
    };
  },
  goods: {
    products: {
      ...groupGoods,
      stays: true,
      fresh: (line, { record }) => likeItsGoods(record.products ?? [])(line),
    },
  },
});
