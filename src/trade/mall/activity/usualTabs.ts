import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import type { Activity } from '#/trade/mall/activity/activity';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import { partRow } from '#/trade/mall/activity/editPart';
import { type GoodsLook, goodsTab } from '#/trade/mall/activity/goodsTab';

interface Look extends GoodsLook {
  /** The screen for settings that are rarely changed. */
  more: RouteName;
}

/** The tabs of activities that sell chosen goods at special prices. */
export const usualTabs = <Draft extends Activity>(
  form: ActivityForm<Draft>,
  { more, ...goods }: Look,
): ActivityTab<Draft>[] => [
  {
    title: $t({ defaultMessage: '基本信息' }),
    saves: true,
    groups: [
      { rows: form.rows('name', 'tag', 'end_time', 'branch_range_type', 'branches') },
      { rows: [partRow(form, $t({ defaultMessage: '高级设置' }), more)] },
    ],
  },
  goodsTab(form, goods),
];
