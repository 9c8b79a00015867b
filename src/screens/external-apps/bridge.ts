import { abcBankApp } from '#/screens/external-apps/abcBankApp';
import { getAccessToken } from '#/services/http/accessToken';
import { isRecord } from '#/services/http/outbound';
import { hasRoute } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/**
 * Handles the requests of an external page. The page posts
 *
 *     { "type": "METHOD", "target": { "name": "GET_USER_INFO", "id": 7, "params": { … } } }
 *
 * as JSON text, to `ReactNativeWebView` on a phone and to `parent` in a browser. Its "message" events bring the answers,
 * in any order, as JSON text too: { "status": "success" or "fail", "id": 7, "data": … }.
 *
 * | method               | params                           | what is done, and the answer's data                       |
 * | -------------------- | -------------------------------- | --------------------------------------------------------- |
 * | SCAN_CODE            |                                  | the code read with the camera; "fail" when there is none  |
 * | EXIT                 |                                  | the page is closed, without an answer                     |
 * | SET_STATUS_BAR_STYLE | `style` "light" or "dark"        | the colour of the phone's clock and signs                 |
 * | GET_USER_INFO        |                                  | who the user is                                           |
 * | GET_ACCESS_TOKEN     |                                  | the user's access token, renewed when it is about to end  |
 * | CHECK_ACCESS_TOKEN   |                                  | "success" while the user has a token that holds           |
 * | SET_CAPSULE          | `visible`, `style` as above      | the buttons over the page; what is left out stays         |
 * | SYNC_ROUTES          | the page's routes                | the page has started: `name` and `payload` it is opened with |
 * | NEXT_ACTION          | what the opener waits for        | handed on; "fail" when nobody waits                       |
 * | REQUEST_PAYMENT      | `type` "bankabc", `tradeNO`      | "success" once the user is back from the bank's app       |
 * | NAVIGATE             | `name` of a screen, its `params` | that screen opens over the page; "fail" when there is none |
 */
interface BridgeRequest {
  /** Returned with every answer. */
  id: unknown;
  params: Record<string, unknown>;
}

type Shade = 'light' | 'dark';

export interface Capsule {
  visible: boolean;
  style: Shade;
}

/** The functions of the app that the page can use. */
export interface Surroundings {
  /** Posts a text to the page. */
  post: (text: string) => void;
  openedWith: { name?: string; payload?: unknown };
  /** Passes the page's next action to the screen that has opened it. */
  action?: (params: Record<string, unknown>) => void;
  /** Whether the page is visible. */
  isShown: () => boolean;
  /** Resolves to the scanned code, or to undefined without one. */
  scan: () => Promise<string | undefined>;
  leave: () => void;
  navigate: (name: RouteName, params?: object) => void;
  setStatusBar: (style: Shade) => void;
  setCapsule: (change: Partial<Capsule>) => void;
  /** Calls the function once, when the user returns to the app. */
  onceFocused: (act: () => void) => void;
}

type Method = (request: BridgeRequest, surroundings: Surroundings) => void | Promise<void>;

function reply({ post }: Surroundings, status: 'success' | 'fail', id: unknown, data?: unknown): void {
  post(JSON.stringify({ status, id, data }));
}

/** Messages that open a screen or ask the opener to do so. A page below other screens gets "fail". */
const OPENING = ['SCAN_CODE', 'REQUEST_PAYMENT', 'NEXT_ACTION', 'NAVIGATE'];

const isShade = (style: unknown): style is Shade => style === 'light' || style === 'dark';

const handleUserInfo: Method = ({ id }, around) => {
  const { unionUser, user } = getSession();
  const roles = unionUser.simple_roles ?? [];
  reply(around, 'success', id, {
    companyId: unionUser.company.id,
    id: unionUser.id,
    name: unionUser.name,
    roleNames: roles.length ? roles.map(({ name }) => name) : [unionUser.type],
    branchIds: unionUser.branch_ids,
    branch: { id: user.branchNum, name: user.branchName },
  });
};

const handlePayment: Method = async ({ id, params: { type, tradeNO } }, around) => {
  if (type !== 'bankabc') return;
  if (!(await abcBankApp.isAvailable()))
    return reply(around, 'fail', id, $t({ defaultMessage: '请安装中国农业银行APP' }));
  await abcBankApp.open({ token: String(tradeNO), method: 'pay' });
  // The page asks its own service about the payment.
  around.onceFocused(() => reply(around, 'success', id));
};

const methods: Record<string, Method> = {
  GET_USER_INFO: handleUserInfo,
  REQUEST_PAYMENT: handlePayment,
  SCAN_CODE: async ({ id }, around) => {
    const code = await around.scan();
    reply(around, code ? 'success' : 'fail', id, code);
  },
  EXIT: (_, { leave }) => leave(),
  SET_STATUS_BAR_STYLE: ({ id, params: { style } }, around) => {
    if (isShade(style)) around.setStatusBar(style);
    reply(around, isShade(style) ? 'success' : 'fail', id);
  },
  GET_ACCESS_TOKEN: async ({ id }, around) => {
    const token = await getAccessToken();
    reply(around, token ? 'success' : 'fail', id, token?.access_token);
  },
  CHECK_ACCESS_TOKEN: async ({ id }, around) => reply(around, (await getAccessToken()) ? 'success' : 'fail', id),
  SET_CAPSULE: ({ id, params: { visible, style } }, around) => {
    around.setCapsule({ ...(typeof visible === 'boolean' && { visible }), ...(isShade(style) && { style }) });
    reply(around, 'success', id);
  },
  SYNC_ROUTES: ({ id }, around) => reply(around, 'success', id, around.openedWith),
  NEXT_ACTION: ({ id, params }, around) => {
    // The opener may close the page at once.
    reply(around, around.action ? 'success' : 'fail', id);
    around.action?.(params);
  },
  NAVIGATE: ({ id, params: { name, params } }, around) => {
    const isKnown = typeof name === 'string' && hasRoute(name);
    reply(around, isKnown ? 'success' : 'fail', id);
    if (isKnown) around.navigate(name, isRecord(params) ? params : {});
  },
};

function parse(text: string): { type?: unknown; target?: Partial<BridgeRequest> & { name?: unknown } } | null {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** Handles a request of the page. Other texts and unknown requests get no answer. */
export async function handleMessage(text: string, around: Surroundings): Promise<void> {
  const message = parse(text);
  if (message?.type !== 'METHOD') return;
  const { name, id, params } = message.target ?? {};
  if (typeof name !== 'string' || !Object.hasOwn(methods, name)) return;
  if (OPENING.includes(name) && !around.isShown()) return reply(around, 'fail', id);
  try {
    await methods[name]?.({ id, params: params ?? {} }, around);
  } catch (error) {
    console.warn(error);
    reply(around, 'fail', id);
  }
}
