import { CheckRows } from '#/components/filter/CheckRows';
import type { HeaderAction } from '#/components/header/HeaderOperators';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { flagsOf, isTicked, tickedColumns } from '#/trade/report/columns';
import type { ColumnFlags, ReportColumn, ReportFilter, ReportParams } from '#/trade/report/report';
import { sentFilters } from '#/trade/report/reportRequest';

/** "显示字段": the columns with a tick for those that are shown. A tick whose removal would leave too little stays. */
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
  /** The columns that the user may see. Without them there is no "显示字段". */
  columns?: readonly ReportColumn[];
  /** What is ticked at first. Default: what the columns say. */
  flags?: ColumnFlags;
  filters?: readonly ReportFilter<NoInfer<Chosen>>[];
  /** What the filters start with, and what "重置" restores. */
  values?: Chosen;
  /** What they start with instead. */
  chosen?: Partial<Chosen>;
  mayShow?: (ticked: readonly ReportColumn[]) => boolean;
  /** Leaves out the button in the title bar. */
  isClosed?: boolean;
  /** Other buttons of the title bar, before that of the panel. */
  actions?: readonly HeaderAction[];
  /** What "重置" ticks. Default: the columns that are shown at first. */
  usualFlags?: ColumnFlags;
  /** Gets everything that was chosen. */
  onChange?: (values: ReportParams) => void;
}

const NONE: readonly never[] = [];

/**
 * The filters of a report and the choice of its columns, in a panel that a button in the title bar opens. A filter whose
 * key the `values` don't name doesn't compile: whoever asks by them would leave it out.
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
  const { state, modal, toggleModal } = useFilter<Record<string, unknown>>({
    defaultValue: usualValues,
    initialValue: { ...usualValues, ...chosen, fields: flags },
    data: columns.length ? [...filters, fieldChoice(columns, mayShow)] : filters,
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
    /** The last child of the screen's body. */
    panel: modal,
  };
}
