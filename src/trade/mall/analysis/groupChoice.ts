import { pickFrom } from '#/components/picker/pickFrom';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { GroupBuyQuery } from '#/trade/mall/analysis/groupBuyAnalysis';
import type { QueryChoice } from '#/trade/mall/analysis/MallAnalysisQueries';

/** Group purchases that run in the period. */
export const groupChoice = (): QueryChoice<GroupBuyQuery> => ({
  chosen: ({ groups }) => groups,
  async pick({ start, end, groups: value }) {
    const params = { start_time: start, end_time: end, value };
    const picked = await pickFrom<[Option<number>[]]>('zorvane/analysis-zorvane2-group-buy/groups', params);
    return picked && { groups: picked[0] };
  },
  label: $t({ defaultMessage: '选择拼团' }),
  all: $t({ defaultMessage: '全部拼团' }),
  many: $t({ defaultMessage: '多个拼团' }),
});
