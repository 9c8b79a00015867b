import type { FormGroup } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { partRow } from '#/trade/mall/activity/editPart';
import { goodsTab } from '#/trade/mall/activity/goodsTab';
import { WHO } from '#/trade/mall/group/groupFields';
import { discountLinks } from '#/trade/mall/group/groupParts';
import { windowText } from '#/trade/mall/group/pickWindow';
import { pickAttached, type QualityGroup, qualityGroup } from '#/trade/mall/group/qualityGroup';
import { AddBlocks } from '#/trade/mall/poster/AddBlocks';
import type { PosterBlock } from '#/trade/mall/poster/poster';
import { ZorvanePoster } from '#/trade/mall/poster/ZorvanePoster';

export type Params = ActivityParams;

type Form = ActivityForm<QualityGroup>;

/** Returns the part of the form with the page for buyers. */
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

const settingGroups = (form: Form): FormGroup<QualityGroup>[] => {
  const { record, rows, groups } = form;
  return [
    ...groups(['end_time']),
    {
      title: $t({ defaultMessage: '配送' }),
      rows: [
        ...rows('pick_types', 'branch_range_type', 'branches'),
        partRow(form, $t({ defaultMessage: '提货时间' }), 'zorvane/zorvane-hht/pick-date-setting', {
          required: true,
          text: windowText(record),
          placeholder: $t({ defaultMessage: '请选择' }),
        }),
        ...rows('delivery_time', 'auto_call'),
      ],
    },
    ...groups({
      title: $t({ defaultMessage: '支付' }),
      fields: ['pay_types', 'point_max_ratio', 'disable_point_discount', 'start_money'],
    }),
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [...discountLinks(form, 'zorvane/zorvane-hht'), ...rows('coupon_disable')],
    },
    ...groups(
      { title: $t({ defaultMessage: '客户' }), fields: WHO },
      {
        title: $t({ defaultMessage: '展示' }),
        fields: [
          'dis_show_wechat_name',
          'show_star_levels',
          'enable_customer_service',
          'show_lining_price',
          'group_position',
        ],
      },
    ),
  ];
};

const QualityGroupEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={qualityGroup}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '活动介绍' }),
        saves: true,
        groups: [...form.groups(['name'], ['logo', 'video', 'top_image', 'image']), pageGroup(form)],
      },
      goodsTab(form, {
        settings: 'zorvane/zorvane-hht/good-setting',
        priceName: $t({ defaultMessage: '活动价' }),
        add: $t({ defaultMessage: '添加商品' }),
      }),
      { title: $t({ defaultMessage: '活动设置' }), saves: true, groups: settingGroups(form) },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/detail',
  component: QualityGroupEditor,
  options: { title: $t({ defaultMessage: '好货团明细' }) },
});
