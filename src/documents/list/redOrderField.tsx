import type { FilterField } from '#/components/filter/filterField';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { $t } from '#/services/text/intl';

/** Leaves out documents that take back others, and those that were taken back. */
export function redOrderField<Filter extends { filterRedOrder: boolean }>(): FilterField<Filter> {
  const label = $t({ defaultMessage: '不显示冲红和被冲红的单据' });
  return {
    key: 'filterRedOrder',
    label,
    render: ({ filterRedOrder }, change) => (
      <SwitchBtn
        aria-label={label}
        value={filterRedOrder}
        onValueChange={(isHidden) => change(isHidden as Filter[keyof Filter])}
      />
    ),
  };
}
