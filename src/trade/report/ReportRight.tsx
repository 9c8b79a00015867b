import type { ComponentType } from 'react';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import type { AuthoritySpec } from '#/services/rights/authority';
import { authUserReport } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';

/** The right to a report, as companies on the newer and on the older interface know it. */
export const reportRight = (report: string): string[] => [
  `Tamblo零售APP-${report}-查询`,
  `Tamblo零售APP/${report}/查询`,
];

export const NoReportRight = ({ text = $t({ defaultMessage: '当前用户无权限，请联系管理员' }) }: { text?: string }) => (
  <Page>
    <NoData text={text} />
  </Page>
);

/**
 * The screen for those who hold the right. Others read that they don't, and nothing is asked for. `DataScreen` and
 * `DetailScreen` check the right of their `Report` themselves.
 */
export const withReportRight =
  <Props extends object>(authority: AuthoritySpec, Screen: ComponentType<Props>) =>
  (props: Props) =>
    authUserReport(authority) ? <Screen {...props} /> : <NoReportRight />;
