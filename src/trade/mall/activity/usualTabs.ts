import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { ActivityForm, ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import type { Activity } from '#/trade/mall/activity/activity';
import { nameRow, periodRow, shopRows, tagRow } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import { type GoodsLook, goodsTab } from '#/trade/mall/activity/goodsTab';

interface Look extends GoodsLook {
  /** The screen for what is rarely changed. */
  settings: RouteName;
  /** What the row of its times is called. */
  period?: string;
}

/** The form of activities that sell chosen goods at prices of their own. */
export const usualTabs = <Draft extends Activity>(
  form: ActivityForm<Draft>,
  { settings, period, ...goods }: Look,
): ActivityTab<Draft>[] => {
  const { record, range } = form;
  return [
    {
      title: $t({ defaultMessage: '基本信息' }),
      saves: true,
      groups: [
        { rows: [nameRow(record), tagRow(record), periodRow(record, { title: period }), ...shopRows(record, range)] },
        {
          rows: [
            {
              type: 'link',
              title: $t({ defaultMessage: '高级设置' }),
              readable: true,
              open: (isEditable) => editPart(settings, record, { readOnly: !isEditable }),
            },
          ],
        },
      ],
    },
    goodsTab(form, goods),
  ];
};
