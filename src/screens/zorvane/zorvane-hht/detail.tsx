import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { couponRow, nameRow, periodRow, shopRows } from '#/trade/mall/activity/activityRows';
import { goodsTab } from '#/trade/mall/activity/goodsTab';
import { payRows } from '#/trade/mall/activity/payRows';
import { movePickUp } from '#/trade/mall/group/groupActivity';
import { buyerRows, discountRows, displayRows, pickUpRow } from '#/trade/mall/group/groupRows';
import { imageGroup } from '#/trade/mall/group/imageGroup';
import { type PickWay, pickWays, waysText } from '#/trade/mall/group/pickWays';
import { likeItsGoods, pickAttached, type QualityGroup, qualityGroup } from '#/trade/mall/group/qualityGroup';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';
import { asMedia } from '#/trade/mall/media/uploads';
import { AddBlocks } from '#/trade/mall/poster/AddBlocks';
import type { PosterBlock } from '#/trade/mall/poster/poster';
import { ZorvanePoster } from '#/trade/mall/poster/ZorvanePoster';

export type Params = ActivityParams;

type Form = ActivityForm<QualityGroup>;

/** A field that holds one picture or film by its address. */
const mediaGroup = (
  { record, isEditable, change }: Form,
  title: string,
  field: 'logo' | 'top_image' | 'video',
  none: '' | null,
): FormGroup<QualityGroup> => {
  const held = record[field];
  return {
    title,
    rows: [],
    below: (
      <SingleMedia
        kind={field === 'video' ? 'video' : 'photo'}
        value={held ? asMedia(held) : null}
        locked={!isEditable}
        onChange={(update) =>
          change((now) => {
            const media = now[field];
            return { ...now, [field]: update(media ? asMedia(media) : null) ?? none };
          })
        }
      />
    ),
  };
};

/** The page that buyers see. */
const pageGroup = ({ record: { poster = [] }, isEditable, change }: Form): FormGroup<QualityGroup> => {
  const put = (update: (held: readonly PosterBlock[]) => PosterBlock[]) =>
    change((held) => ({ ...held, poster: update(held.poster ?? []) }));
  return {
    title: $t({ defaultMessage: '活动内容' }),
    rows: [],
    below: (
      <>
        <ZorvanePoster poster={poster} onChange={put} isAllowEditable={isEditable} onSelectAttachInfo={pickAttached} />
        {isEditable && (
          <>
            <AddBlocks types={['text', 'img', 'sm-img', 'video']} onChange={put} />
            <AddBlocks types={['label', 'promise', 'fans']} poster={poster} onChange={put} />
          </>
        )}
      </>
    ),
  };
};

const waysOffered = (): MallOption<PickWay>[] => [
  { value: 'SELF_PICK', label: $t({ defaultMessage: '自提' }) },
  { value: 'DELIVERY', label: $t({ defaultMessage: '配送' }) },
];

const deliveryRows = ({ record, range, hasBegun: locked }: Form): FormRow<QualityGroup>[] => [
  {
    type: 'choice',
    title: $t({ defaultMessage: '配送方式' }),
    required: true,
    locked,
    text: waysText(record.pick_types),
    open: () =>
      picked(
        pickOptions<PickWay>({
          title: $t({ defaultMessage: '配送方式' }),
          value: (record.pick_types ?? []).map((value) => ({ value, label: pickWays()[value] })),
          fetch: async () => waysOffered(),
        }),
        (_, chosen) => ({ pick_types: chosen.map(({ value }) => value) }),
      ),
  },
  ...shopRows(record, range),
  pickUpRow(record, 'zorvane/zorvane-hht/pick-date-setting'),
  {
    type: 'text',
    title: $t({ defaultMessage: '配送时间' }),
    placeholder: $t({ defaultMessage: '输入配送时间' }),
    field: 'delivery_time',
    locked,
  },
  { type: 'switch', title: $t({ defaultMessage: '自动呼叫配送' }), field: 'auto_call', locked },
];

const settingGroups = (form: Form, levels: readonly MallOption[] | undefined): FormGroup<QualityGroup>[] => {
  const { record, hasBegun: locked } = form;
  return [
    { rows: [periodRow(record, { moved: movePickUp })] },
    { title: $t({ defaultMessage: '配送' }), rows: deliveryRows(form) },
    {
      title: $t({ defaultMessage: '支付' }),
      rows: [
        ...payRows(record, locked),
        { type: 'switch', title: $t({ defaultMessage: '禁用积分抵扣' }), field: 'disable_point_discount', locked },
        { type: 'number', title: $t({ defaultMessage: '起售金额' }), field: 'start_money', precision: 2, locked },
      ],
    },
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [
        ...discountRows(record, {
          first: 'zorvane/zorvane-hht/first-discount',
          full: 'zorvane/zorvane-hht/full-discount',
          member: 'zorvane/zorvane-hht/member',
          friends: 'zorvane/zorvane-hht/wecom-discount',
        }),
        couponRow(record, locked),
      ],
    },
    { title: $t({ defaultMessage: '客户' }), rows: buyerRows(record, levels, locked) },
    {
      title: $t({ defaultMessage: '展示' }),
      rows: [
        ...displayRows(record, locked, locked),
        { type: 'switch', title: $t({ defaultMessage: '展示客服' }), field: 'enable_customer_service', locked },
        { type: 'switch', title: $t({ defaultMessage: '展示划线价' }), field: 'show_lining_price', locked },
        {
          type: 'number',
          title: $t({ defaultMessage: '入群位置' }),
          field: 'group_position',
          precision: 0,
          emptyAs: null,
          locked,
        },
      ],
    },
  ];
};

function QualityGroupEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      {...route.params}
      navigation={navigation}
      kind={qualityGroup}
      tabs={(form) => [
        {
          title: $t({ defaultMessage: '活动介绍' }),
          saves: true,
          groups: [
            { rows: [nameRow(form.record, 50)] },
            mediaGroup(form, $t({ defaultMessage: '品牌logo（必填）' }), 'logo', ''),
            mediaGroup(form, $t({ defaultMessage: '悬浮视频' }), 'video', null),
            mediaGroup(form, $t({ defaultMessage: '顶部图片' }), 'top_image', ''),
            imageGroup(form),
            pageGroup(form),
          ],
        },
        goodsTab(form, {
          line: 'zorvane/zorvane-hht/good-setting',
          priceName: $t({ defaultMessage: '活动价' }),
          fresh: likeItsGoods(form.record.products ?? []),
          mayRemove: !form.hasBegun,
        }),
        {
          title: $t({ defaultMessage: '活动设置' }),
          saves: true,
          groups: settingGroups(form, levels.data),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/detail',
  component: QualityGroupEditor,
  options: () => ({ title: $t({ defaultMessage: '好货团明细' }) }),
});
