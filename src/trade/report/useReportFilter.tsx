import { CheckRows } from '#/components/filter/CheckRows';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { flagsOf, isTicked, tickedColumns } from '#/trade/report/columns';
import type { ColumnFlags, ReportColumn, ReportFilter, ReportParams } from '#/trade/report/report';
import { sentFilters } from '#/trade/report/reportRequest';

/** Returns the filter "显示字段" with a tick for each shown column. A tick can't be removed if too few would remain. */
const fieldChoice = (
  columns: readonly ReportColumn[],
  mayShow: (ticked: readonly ReportColumn[]) => boolean = (ticked) => ticked.length > 0,
): ReportFilter => ({
  key: 'fields',
  label: $t({ defaultMessage: '显示字段' }),
  render: ({ fields }, change) => {
    const flags = fields as ColumnFlags;
    const choose = (keys: string[]) => {
      const next = Object.fromEntries(columns.map(({ key }) => [key, keys.includes(key)]));
      if (mayShow(tickedColumns(columns, next))) change(next);
    };
    return (
      <CheckRows
        options={columns.map(({ key, name }) => ({ value: key, label: name }))}
        value={columns.filter((column) => isTicked(flags, column)).map(({ key }) => key)}
        onChange={choose}
      />
    );
  },
});

interface Options<Chosen extends object> {
  navigation: ScreenNavigation;
  /** The columns that the user may see. Without them "显示字段" is left out. */
  columns?: readonly ReportColumn[];
  /** The first ticks. Default: those of the columns. */
  flags?: ColumnFlags;
  filters?: readonly ReportFilter<NoInfer<Chosen>>[];
  /** The first values of the filters, which "重置" restores. */
  values?: Chosen;
  /** Replace the first values. */
  chosen?: Partial<Chosen>;
  mayShow?: (ticked: readonly ReportColumn[]) => boolean;
  /** Leaves out the button in the title bar. */
  isClosed?: boolean;
  /** Further buttons of the title bar, before that of the panel. */
  actions?: readonly HeaderAction[];
  /** The ticks that "重置" restores. Default: the columns that are shown at first. */
  usualFlags?: ColumnFlags;
  /** Receives all choices. */
  onChange?: (values: ReportParams) => void;
}

const NONE: readonly never[] = [];

/**
 * A panel with the filters of a report and the choice of its columns, opened by a button in the title bar. The types
 * require that `values` has the key of every filter, so that none is forgotten in a request.
 */
export function useReportFilter<Chosen extends object = ReportParams>({
  navigation,
  columns = NONE,
  flags = flagsOf(columns),
  filters: typed = NONE,
  values,
  chosen,
  mayShow,
  isClosed,
  actions = NONE,
  usualFlags = flagsOf(columns),
  onChange,
}: Options<Chosen>) {
  const filters = typed as readonly ReportFilter[];
  const usualValues = { ...values, fields: usualFlags };
  const below = filters.filter(({ isBelowFields }) => isBelowFields);
  const above = filters.filter((filter) => !below.includes(filter));
  const { state, modal, toggleModal } = useFilter<Record<string, unknown>>({
    defaultValue: usualValues,
    initialValue: { ...usualValues, ...chosen, fields: flags },
    data: columns.length ? [...above, fieldChoice(columns, mayShow), ...below] : filters,
    onChange,
  });
  const open: HeaderAction = { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: toggleModal };
  const buttons = isClosed ? [...actions] : [...actions, open];
  useHeaderActions(navigation, buttons.length ? buttons : undefined);
  const { fields: ticked, ...held } = state;
  return {
    flags: ticked as ColumnFlags,
    values: held as Chosen,
    /** The filters as they are sent. */
    sent: sentFilters(filters, state),
    /** Must be the last child of the screen's body. */
    panel: modal,
  };
}
