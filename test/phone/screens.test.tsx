import { act, create, type ReactTestRenderer, type ReactTestRendererNode } from 'react-test-renderer';
import { App } from '#/app/App';
import { screens } from '#/app/screens';
import { openings } from '#test/phone/allOpenings';
import { type Filter, type FilterPanel, idleFilters } from '#test/phone/filters';
import { unsteadyFields } from '#test/phone/numberFields';
import { unheededFields } from '#test/phone/unheededFields';
import { signedInApp } from '#test/signedInApp';

declare const PART: number;
declare const PARTS: number;

/** Returns texts outside of a text element, which crash the app on a phone. */
function looseTexts(node: ReactTestRendererNode | ReactTestRendererNode[] | null, isText = false): string[] {
  if (node === null) return [];
  if (typeof node === 'string') return isText ? [] : [node];
  if (Array.isArray(node)) return node.flatMap((each) => looseTexts(each, isText));
  return looseTexts(node.children, isText || /Text|TSpan/.test(node.type));
}

function shownTexts(node: ReactTestRendererNode | ReactTestRendererNode[] | null): string[] {
  if (node === null) return [];
  if (typeof node === 'string') return [node];
  return Array.isArray(node) ? node.flatMap(shownTexts) : shownTexts(node.children);
}

/** Texts of empty pages. */
const NOTHING = /^暂无|^没有找到|敬请期待/;
/** Glyphs of the icon font. */
const GLYPH = /^[\s\ue000-\uf8ff]*$/;

/** Returns the content of a page outside of its buttons and tabs. An input field counts, too, as an empty text. */
function contents(node: ReactTestRendererNode | ReactTestRendererNode[] | null): string[] {
  if (node === null) return [];
  if (typeof node === 'string') return GLYPH.test(node) ? [] : [node];
  if (Array.isArray(node)) return node.flatMap(contents);
  if (/^(button|tab)$/.test(node.props.role ?? node.props.accessibilityRole ?? '')) return [];
  // The field for barcode readers is no content.
  if (node.type === 'TextInput') return node.props.showSoftInputOnFocus === false ? [] : [''];
  return contents(node.children);
}

function isEmptyPage(shown: ReactTestRendererNode | ReactTestRendererNode[] | null): boolean {
  const [, ...told] = contents(shown);
  if (told.some((text) => NOTHING.test(text))) return told.every((text) => !text || NOTHING.test(text));
  return !told.length && shownTexts(shown).filter((text) => !GLYPH.test(text)).length < 2;
}

/** Screens that may be empty. */
const EMPTY = new Set([
  // Cameras, films and foreign pages, which tests can't see.
  'common/scan',
  'external-apps/index',
  'homepage/web',
  'report/abnormal-report/video-player',
  'retail/pos-price-tag/scan',
  // Lists of records that users make, of which there are none at first.
  'common/order-memo',
  'retail/pos-grant-code/list',
  'wms/direct-receipt/detail',
  'wms/production-process/orders',
  'wms/return-basket/driverconfirm',
  'zorvane/rq-inventory/lock-order',
]);

/** Filters that don't change the request, by screen. */
const IDLE: Record<string, string[]> = {
  // Filters of another tab than the first.
  'fund/contact/freeze-list': ['date'],
  'fund/supplier-fund-accounts/list': ['audit_at'],
  'report/business-gross-profit-report/detail': ['deepIndex'],
  'report/gross-profit-report/detail': ['deepIndex'],
  'report/procurement-report/detail': ['deepIndex'],
  // Filters of rows or columns on the device.
  'message/new-users': ['branches'],
  'report/branch-operation-report/branch-data': ['branches'],
  'report/goods-report/data': ['ratio'],
  'vio/inventory-warranty/list': ['key'],
  'vio/transfer-confirm/associated-order': ['type'],
  // Filters that choose what a pressed row opens.
  'report/goods-report/categories': ['type'],
  'report/goods-report/departments': ['type'],
  // The first shelf is that of one label, which replaces this filter.
  'dealer/home': ['tags'],
  'vio/replenishment/goods': ['tags'],
  'whs/wholesale-orders/goods': ['tags'],
  'whs/wholesale/goods': ['tags'],
  // Shops only see their own deliveries.
  'vio/supplier-delivery/orders': ['branches'],
};

let mockPanel: FilterPanel;
jest.mock('#/components/hooks/useFilter', () => {
  const { useFilter } = jest.requireActual('#/components/hooks/useFilter');
  return {
    useFilter(options: { data: FilterPanel['fields']; onChange?: FilterPanel['confirm'] }) {
      const panel = useFilter(options);
      const confirm = (values: Filter) => {
        options.onChange?.(values);
        panel.setState(values);
      };
      // Another choice of columns may not need a request.
      const fields = options.data.filter(({ key }) => key !== 'fields');
      mockPanel = { state: panel.state, fields, confirm };
      return panel;
    },
  };
});

/** Texts that must not be on a loaded page: those of loading and errors, and values like "undefined". */
const WRONG = /^正在努力加载中|^请稍等|^重试$|加载失败|无法识别|null|undefined|NaN|Invalid/;

/** Errors that a screen logs or reports. */
const mockComplaints: string[] = [];
const mockBrief = (error: unknown) =>
  (error instanceof Error ? error.stack?.split('\n').slice(0, 3).join('\n') : String(error)) ?? '';
jest.mock('#/services/diagnostics/crashReport', () => ({
  ...jest.requireActual('#/services/diagnostics/crashReport'),
  processError: (error: unknown) => mockComplaints.push(mockBrief(error)),
}));
beforeEach(() => {
  jest.useFakeTimers({ now: Date.now() });
  mockComplaints.length = 0;
  mockPanel = { state: {}, fields: [], confirm() {} };
  jest.spyOn(console, 'error').mockImplementation((...messages: unknown[]) => {
    const text = mockBrief(messages.find((message) => message instanceof Error) ?? messages[0]);
    if (!text.startsWith('react-test-renderer is deprecated')) mockComplaints.push(text);
  });
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.spyOn(console, 'log').mockImplementation(() => {});
});

test.each(screens.map(({ name }) => name).filter((_, index) => index % PARTS === PART))('%s', async (name) => {
  const { app, backOffice } = await signedInApp(name, openings[name as keyof typeof openings] as object);
  let drawn!: ReactTestRenderer;
  await act(async () => {
    drawn = create(<App {...app} />);
  });
  await act(() => jest.advanceTimersByTimeAsync(3000));
  const shown = drawn.toJSON();
  const now = Date.now();
  const asked = backOffice.requests.splice(0);
  const idle = await idleFilters(mockPanel, async (values) => {
    jest.setSystemTime(now);
    await act(async () => mockPanel.confirm(values));
    await act(() => jest.advanceTimersByTimeAsync(1000));
    const sent = backOffice.requests.splice(0);
    asked.push(...sent);
    return sent
      .map(({ path, query, body }) => JSON.stringify([path, query, body]))
      .sort()
      .join();
  });
  const unsteady = await unsteadyFields(drawn, app.store);
  act(() => drawn.unmount());

  if (mockComplaints.length && !(name in openings))
    mockComplaints.push(`A screen that needs parameters gets them in test/phone/openings: '${name}' has none there.`);
  expect(mockComplaints).toEqual([]);
  expect(looseTexts(shown)).toEqual([]);
  expect(shownTexts(shown).filter((text) => WRONG.test(text))).toEqual([]);
  // A page is empty when `test/phone/openings` lacks data for it.
  expect(isEmptyPage(shown)).toBe(EMPTY.has(name));
  // Each filter has to change the request.
  expect(idle).toEqual(IDLE[name] ?? []);
  // The stand-in has to look at what it is asked for, so that a filter also changes the rows.
  expect(unheededFields(asked)).toEqual([]);
  // A corrected number has to end like one that was typed at once.
  expect(unsteady).toEqual([]);
  // A screen of a new area needs an entry in `screenRights`.
  expect(shownTexts(shown)).not.toContain('当前用户无权限，请联系管理员');
});
