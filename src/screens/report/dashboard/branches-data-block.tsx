import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { FrozenTable } from '#/components/table/FrozenTable';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import type { BlockCode } from '#/trade/report/dashboard/cards';
import { type BranchDateNode, getDataBlockBranchDateSummary } from '#/trade/report/dashboard/dataBlocks';
import { rowsInSight, useOpenRows } from '#/trade/report/dashboard/openRows';
import { periodForm } from '#/trade/report/dashboard/periodForm';
import type { ReportQuery } from '#/trade/report/reportService';

export interface Params extends ReportQuery {
  id: number;
  code?: BlockCode;
}

const SIZES = { name: 250, cell: 240, row: 90, text: 28 };

const dayOf = (date: number): string => {
  const [, month, day] = /^\d{4}(\d\d)(\d\d)$/.exec(String(date)) ?? [];
  return $t({ defaultMessage: '{month}月{day}日' }, { month: month ?? '', day: day ?? '' });
};

const rowOf = ({ id, name, value, summary }: BranchDateNode, level: number) => ({
  key: `${level}/${id}`,
  name,
  cells: [summary, ...value].map((figure) => formatNumberWithCommas(figure) ?? '--'),
  level,
});

/** Shows one business figure by branch and day, under the regions. */
function BranchBlocks({ route }: ScreenProps<Params>) {
  const { id, code } = route.params;
  const [query, setQuery] = useState<ReportQuery>(() => {
    const { start, end, type, branches } = route.params;
    return { start, end, type, branches };
  });
  const { open, onFold } = useOpenRows();
  const found = useLoad(() => getDataBlockBranchDateSummary(periodForm(query, id, code)), [id, code, query]);
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <Loaded from={found}>
        {({ rows, cols }) => (
          <FrozenTable
            title={{ name: $t({ defaultMessage: '区域/门店' }) }}
            columns={[$t({ defaultMessage: '汇总' }), ...cols.map(dayOf)].map((name) => ({ name }))}
            rows={rowsInSight(rows, open, rowOf)}
            sizes={SIZES}
            onFold={onFold}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/branches-data-block',
  component: BranchBlocks,
  options: { title: $t({ defaultMessage: '门店分组' }) },
});
