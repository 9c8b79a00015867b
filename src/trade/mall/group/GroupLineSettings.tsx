import type { FormRow } from '#/components/form/formRows';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { leastRow, limitRow, multipleRow, priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

export type GroupLineParams = LineParams<GroupActivity>;

const rowsOf = (line: ActivityGoods, activity: GroupActivity): FormRow<ActivityGoods>[] => [
  priceRow($t({ defaultMessage: '活动价格' })),
  stockRow(line, activity),
  limitRow($t({ defaultMessage: '单笔限购' }), 'max_amount_per_order'),
  limitRow($t({ defaultMessage: '活动限购' }), 'max_amount_per_customer'),
  leastRow(line),
  multipleRow(),
  shownSalesRow(),
  { type: 'switch', title: $t({ defaultMessage: '商品倒计时' }), field: 'show_time' },
];

/** Nobody can set a limit to 0. Stored ones may be 0, which is none. */
const limitProblem = (line: ActivityGoods, { products }: GroupActivity): string | undefined => {
  const held = products?.find(({ variant_id }) => variant_id === line.variant_id);
  const isSetToNone = (field: 'max_amount_per_order' | 'max_amount_per_customer') =>
    line[field] === 0 && held?.[field] !== 0;
  if (isSetToNone('max_amount_per_order')) return $t({ defaultMessage: '商品单笔限购不能为0' });
  return isSetToNone('max_amount_per_customer') ? $t({ defaultMessage: '商品活动限购不能为0' }) : undefined;
};

/** One line of goods in a group chain or a quality group. */
export const GroupLineSettings = (
  screen: ScreenProps<GroupLineParams> & { isRemovable?: (activity: GroupActivity) => boolean },
) => <LineSettings {...screen} isRenamed rows={rowsOf} check={limitProblem} />;
