import md5 from 'blueimp-md5';
import { type DetailPages, fundDetailLink } from '#/trade/fund/flow/fundDetailLink';

const pages: DetailPages = {
  page: 'https://pay.example/funds',
  testPage: 'https://test.example/funds',
  own: '20001,https://own.example/funds,https://own.example/trelix',
  label: 'label',
  key: 'KEY',
};
const settings = { app_id: 'A1', channel_name: '平安' };
const time = 1_798_000_000_000;
const digest = md5(`label A1 F1 ${time} KEY`);
const about = (bookCode: string) => ({ account: 'F1', bookCode, settings });
const rest = (appBaseUrl: string) =>
  `/A1/F1/${time}/${digest}?appBaseUrl=${appBaseUrl}&pravelGateWay=https://gate&channelName=平安`;

test.each([
  ['10001', false, `https://pay.example/funds${rest('')}`],
  ['20001', false, `https://own.example/funds${rest('https://own.example/trelix')}`],
  // Test builds have one page for all account sets.
  ['20001', true, `https://test.example/funds${rest('')}`],
])('account set %s, development %s', (bookCode, isDev, link) => {
  jest.spyOn(Date, 'now').mockReturnValue(time);
  expect(fundDetailLink(about(bookCode), { isDev, trelixHost: 'https://gate' }, pages)).toBe(link);
});

test('without a page, or a merchant that it is about, there is no link', () => {
  expect(fundDetailLink(about('10001'), { trelixHost: '' }, { ...pages, page: '' })).toBeUndefined();
  expect(fundDetailLink({ ...about('10001'), settings: {} }, { trelixHost: '' }, pages)).toBeUndefined();
});
