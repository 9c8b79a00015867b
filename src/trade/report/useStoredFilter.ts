import { useEffect, useEffectEvent, useState } from 'react';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { flagsOf, hasCard } from '#/trade/report/columns';
import type { ColumnFlags, ReportColumn, ReportFilter, ReportParams } from '#/trade/report/report';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';

interface Options extends Pick<ScreenProps, 'navigation' | 'route'> {
  /** Those that the user may see. */
  columns: readonly ReportColumn[];
  filters?: readonly ReportFilter[];
  values?: ReportParams;
}

/** The ticks that were stored. A column that is newer than they are starts hidden. */
function storedFlags(columns: readonly ReportColumn[], fields: unknown): ColumnFlags | undefined {
  if (!fields || typeof fields !== 'object') return undefined;
  const flags = columns.map(({ key }) => [key, (fields as Record<string, unknown>)[key] === true] as const);
  return flags.some(([, flag]) => flag) ? Object.fromEntries(flags) : undefined;
}

/**
 * The filter of a screen whose columns the device remembers. Nothing is loaded before `isInit`: the remembered columns
 * may not be there yet.
 */
export function useStoredFilter({ navigation, route, columns, filters, values }: Options) {
  const key = `${route.name}FilterValue`;
  const stored = useStoredView(key, ({ fields }) => ({ flags: storedFlags(columns, fields) }));
  const [isInit, setInit] = useState(false);
  const { setFlags, ...filter } = useReportFilter({
    navigation,
    columns,
    flags: flagsOf(columns),
    usualFlags: stored?.flags,
    filters,
    values,
    mayShow: (ticked) => ticked.some(hasCard),
    onChange: (chosen) => keepView(key, chosen),
  });
  const take = useEffectEvent((flags: ColumnFlags | undefined) => {
    if (flags) setFlags(flags);
    setInit(true);
  });
  useEffect(() => {
    if (stored) take(stored.flags);
  }, [stored]);
  return { ...filter, isInit };
}
