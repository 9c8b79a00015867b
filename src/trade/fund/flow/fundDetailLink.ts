import md5 from 'blueimp-md5';
import type { FundChannelSettings } from '#/services/fund/fundAccountService';
import { serverNow } from '#/services/http/serverClock';
import { getEnv, type UserEnv } from '#/services/platform/appEnvironment';
import {
  FUND_DETAIL_PAGE,
  fundDetailLinkKey,
  fundDetailLinkLabel,
  OWN_FUND_DETAIL_PAGES,
  TEST_FUND_DETAIL_PAGE,
} from '#/services/platform/buildConfig';

export interface DetailPages {
  page: string;
  testPage: string;
  /** "book code,page,payment service" joined by "|". */
  own: string;
  label: string;
  key: string;
}

const usual: DetailPages = {
  page: FUND_DETAIL_PAGE,
  testPage: TEST_FUND_DETAIL_PAGE,
  own: OWN_FUND_DETAIL_PAGES,
  label: fundDetailLinkLabel,
  key: fundDetailLinkKey,
};

interface Subject {
  account: string;
  bookCode: string;
  settings: FundChannelSettings;
}

/**
 * Returns the signed link to the payment service's page about an account. Anybody with the link can open the account,
 * so it must not be logged. Undefined where the build has no page, or the account has no payment channel.
 */
export function fundDetailLink(
  { account, bookCode, settings: { app_id, channel_name } }: Subject,
  { isDev, trelixHost }: Pick<UserEnv, 'isDev' | 'trelixHost'> = getEnv(),
  pages = usual,
): string | undefined {
  const time = serverNow();
  const digest = md5([pages.label, app_id, account, time, pages.key].join(' '));
  const own = pages.own.split('|').map((entry) => entry.split(','));
  const [, ownPage, appBaseUrl = ''] = (!isDev && own.find(([code]) => code === bookCode)) || [];
  const page = ownPage || (isDev ? pages.testPage : pages.page);
  if (!page || !app_id) return undefined;
  const query = `appBaseUrl=${appBaseUrl}&pravelGateWay=${trelixHost}&channelName=${channel_name}`;
  return `${page}/${app_id}/${account}/${time}/${digest}?${query}`;
}
