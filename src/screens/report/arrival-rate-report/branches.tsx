import { useState } from 'react';
import { ARRIVALS, arrivalColumns, arrivalRight, WITHOUT_GOODS } from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { byBranch } from '#/trade/report/groups';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';
import type { ReportParams } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';

export interface Params extends ReportQuery {
  /** The name of the product. */
  title: string;
  /** The product, and the filters by which it was found. */
  otherParams: ReportParams;
}

/** What has arrived of a product, branch by branch. */
function Branches({ route }: ScreenProps<Params>) {
  const { title: _, otherParams, ...opened } = route.params;
  const [query, setQuery] = useState<ReportQuery>(opened);
  return (
    <RankedList
      report={ARRIVALS}
      query={query}
      onQuery={setQuery}
      columns={arrivalColumns()}
      params={{ ...WITHOUT_GOODS, ...otherParams, summary: '门店' }}
      groups={[byBranch()]}
      hideGroups
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/arrival-rate-report/branches',
  component: withReportRight(arrivalRight, Branches),
  options: ({ route }) => ({ title: route.params?.title ?? '' }),
});
