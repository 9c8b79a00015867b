import { useLoad } from '#/components/hooks/useLoad';
import { bargainLineRows, bargainTermGroups } from '#/screens/zorvane/zorvane-massbargain-promotion/bargainRows';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import { levelsRow, marksRow, nameRow, periodRow, shopRows } from '#/trade/mall/activity/activityRows';
import { lineFormsTab } from '#/trade/mall/activity/lineForms';
import {
  type BargainGoods,
  freshBargain,
  type MassBargainPromotion,
  massBargain,
} from '#/trade/mall/activity/massBargain';
import { pictureGroup } from '#/trade/mall/activity/pictureGroup';
import { shareGroups } from '#/trade/mall/activity/shareGroups';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

function MassBargainEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      navigation={navigation}
      kind={massBargain}
      id={route.params?.id}
      tabs={(form) => {
        const { record, opened, range, change, isEditable, hasBegun: locked } = form;
        return [
          {
            title: $t({ defaultMessage: '基本信息' }),
            groups: [
              { rows: [nameRow(record), periodRow(record), ...shopRows(record, range)] },
              { rows: [levelsRow(record, levels.data, locked), marksRow(record, locked)] },
            ],
          },
          lineFormsTab<MassBargainPromotion, BargainGoods>(form, {
            title: $t({ defaultMessage: '活动商品' }),
            field: 'products',
            rows: (line) => bargainLineRows(line, record),
            // Taken out and picked again it gets new prices, but what it has sold still counts.
            fresh: (line) => ({
              ...freshBargain(line),
              sold_amount: opened.products?.find(({ variant_id }) => variant_id === line.variant_id)?.sold_amount,
            }),
            mayRemove: true,
          }),
          {
            title: $t({ defaultMessage: '优惠设置' }),
            saves: true,
            groups: [
              ...bargainTermGroups(form),
              ...shareGroups(record, change, !isEditable),
              pictureGroup(record, {
                title: $t({ defaultMessage: '顶部图片' }),
                field: 'top_image',
                change,
                locked: !isEditable,
              }),
            ],
          },
        ];
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-massbargain-promotion/detail',
  component: MassBargainEditor,
  options: () => ({ title: $t({ defaultMessage: '砍价明细' }) }),
});
