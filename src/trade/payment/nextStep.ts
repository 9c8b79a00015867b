import type { PayOrAppealResult } from '#/services/fund/fundPaymentService';
import { $t } from '#/services/text/intl';
import type { TransferData } from '#/trade/payment/paymentOrder';

/** What a payer quotes on a transfer that recharges the balance. */
interface RechargeTarget {
  code?: string;
}

/** What is left to the payer, in the form in which the screen takes it. */
export type NextStep =
  | { kind: 'done' }
  /** Goods short in stock, as the server lists them. */
  | { kind: 'shortage'; text: string }
  | { kind: 'sms' }
  /** A bank's own page. */
  | { kind: 'bankPage'; html: string }
  /** Opens outside the app. */
  | { kind: 'link'; url: string }
  /** Another phone scans it. */
  | { kind: 'code'; text: string; app?: 'wechat' }
  | { kind: 'recharge'; target: RechargeTarget }
  /** Through a bank. The amount is that of a transfer that has begun. */
  | { kind: 'transfer'; data: TransferData; amount?: number };

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: '\u00a0' };

/** Markup that was written as HTML entities. */
export const decodeHtml = (text: string): string =>
  text.replace(/&(?:#x([0-9a-f]+)|#(\d+)|(\w+));/gi, (entity, hex, decimal, name) =>
    name ? (ENTITIES[name] ?? entity) : String.fromCodePoint(hex ? Number.parseInt(hex, 16) : Number(decimal)),
  );

function readJson<Data extends object>(text: string): Data {
  try {
    const data = JSON.parse(text);
    if (data && typeof data === 'object') return data;
  } catch {
    // The message below says more than that of the parser.
  }
  throw new Error(missing.RECHARGE_INFO());
}

/** What is said when a step has come without its data. */
const missing = {
  HTML: () => $t({ defaultMessage: '未获取到html数据' }),
  ALI_URL: () => $t({ defaultMessage: '没有返回支付宝支付链接' }),
  WX_URL: () => $t({ defaultMessage: '没有返回微信支付链接' }),
  RECHARGE_INFO: () => $t({ defaultMessage: '没有返回支付信息' }),
  HUIFUNEW_RECHARGE_INFO: () => $t({ defaultMessage: '没有返回支付信息' }),
};

const steps: Record<keyof typeof missing, (data: string) => NextStep> = {
  HTML: (data) => ({ kind: 'bankPage', html: decodeHtml(data) }),
  ALI_URL: (url) => ({ kind: 'link', url }),
  WX_URL: (text) => ({ kind: 'code', text, app: 'wechat' }),
  RECHARGE_INFO: (data) => ({ kind: 'recharge', target: readJson(data) }),
  HUIFUNEW_RECHARGE_INFO: (data) => ({ kind: 'transfer', data: readJson(data) }),
};

const isKnown = (action: string | undefined): action is keyof typeof steps => !!action && action in steps;

/** Reads the answer to a payment or an appeal. Throws when it names a step without the data for it. */
export function nextPaymentStep(answer: PayOrAppealResult | string | null | undefined): NextStep {
  // An order that is paid by payment code is answered with a new code.
  if (typeof answer === 'string') return answer ? { kind: 'code', text: answer } : { kind: 'done' };
  const { error_msg, action, outside_url } = answer ?? {};
  if (error_msg) return { kind: 'shortage', text: error_msg };
  if (action === 'VERIFICATION') return { kind: 'sms' };
  if (isKnown(action)) {
    if (!outside_url) throw new Error(missing[action]());
    return steps[action](outside_url);
  }
  return outside_url ? { kind: 'link', url: outside_url } : { kind: 'done' };
}

/** A step that is finished outside the app. The payer can come back to it as long as it is open. */
export type OutsideStep = Extract<NextStep, { kind: 'link' | 'code' | 'recharge' | 'bankPage' }>;

export const isOutside = (step: NextStep): step is OutsideStep =>
  ['link', 'code', 'recharge', 'bankPage'].includes(step.kind);
