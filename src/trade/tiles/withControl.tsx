import type { ComponentType } from 'react';
import { getSession } from '#/services/session/session';
import { NoReportRight } from '#/trade/report/ReportRight';
import { check } from '#/trade/tiles/gate';
import type { Control } from '#/trade/tiles/tile';

/** The screen for those whose tile would open it. Others read what is missing, and nothing is asked for. */
export const withControl =
  <Props extends object>(control: Control, Screen: ComponentType<Props>) =>
  (props: Props) => {
    const { error } = check({ control }, getSession());
    return error ? <NoReportRight text={typeof error === 'string' ? error : undefined} /> : <Screen {...props} />;
  };
