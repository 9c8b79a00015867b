import { SortedItem } from '#/components/money/SortedItem';
import { ComparisonRow } from '#/trade/report/ComparisonRow';
import type { Against } from '#/trade/report/chartLegend';
import { sortKeyOf } from '#/trade/report/figureText';
import type { GroupRow, ReportColumn, RowLook } from '#/trade/report/report';

interface Props {
  row: GroupRow;
  columns: readonly ReportColumn[];
  /** The key of the chosen column. */
  active?: string;
  against?: Against;
  look?: RowLook;
  /** Loads the rows again. */
  reload: () => void;
  onPress?: () => void;
}

/** A row of a report. Without a comparison the chosen figure is shown in large type. */
export function ReportRow({
  row,
  columns,
  active,
  against,
  look: { extra, comparison, ...look } = {},
  reload,
  onPress,
}: Props) {
  const { label, place, values } = row;
  if (comparison === undefined && columns.every(({ compares }) => compares === false)) {
    const chosen = Math.max(
      columns.findIndex(({ key }) => key === active),
      0,
    );
    return (
      <SortedItem
        item={values}
        name={label}
        index={place && place - 1}
        sortable={!!place}
        sort={columns.map(sortKeyOf)}
        active={chosen}
        useRatio={columns[chosen]?.hasShare}
        onPress={onPress}
        arrow={!!onPress}
      />
    );
  }
  return (
    <ComparisonRow
      {...look}
      {...{ columns, values, place, active, against, comparison, onPress }}
      name={label}
      extra={extra?.(row, reload)}
    />
  );
}
