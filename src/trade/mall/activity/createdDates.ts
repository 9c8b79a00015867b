import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';

/** When something was made, in the filters of the mall's lists: a preset, or 0 for any day. */
export interface CreatedFilter {
  created_at: number;
}

export const createdField = <Filter extends CreatedFilter>(
  label = $t({ defaultMessage: '制单日期' }),
): FilterField<Filter> => ({
  key: 'created_at',
  type: 'radio',
  label,
  group: [{ value: 0, label: $t({ defaultMessage: '全部' }) }, ...dateTypes()],
});

const TIMES = 'YYYY-MM-DD HH:mm:ss';
/** From and to; undefined for any day. */
export const createdRange = ({ created_at }: CreatedFilter): string[] | undefined =>
  created_at ? getDuration(created_at, TIMES) : undefined;
