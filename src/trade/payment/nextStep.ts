import type { FundReceiptOrder, PayOrAppealResult } from '#/services/fund/fundPaymentService';
import { type TransferTarget, transferTarget } from '#/services/fund/transferTarget';
import { $t } from '#/services/text/intl';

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
  | { kind: 'recharge'; target: TransferTarget }
  /** Through a bank. The amount is that of a transfer that has begun. */
  | { kind: 'transfer'; data: TransferTarget; amount?: number };

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: '\u00a0' };

/** Markup that was written as HTML entities. */
export const decodeHtml = (text: string): string =>
  text.replace(/&(?:#x([0-9a-f]+)|#(\d+)|(\w+));/gi, (entity, hex, decimal, name) =>
    name ? (ENTITIES[name] ?? entity) : String.fromCodePoint(hex ? Number.parseInt(hex, 16) : Number(decimal)),
  );

function targetIn(text: string): TransferTarget {
  const target = transferTarget(text);
  if (!target) throw new Error(missing.RECHARGE_INFO());
  return target;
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
  RECHARGE_INFO: (data) => ({ kind: 'recharge', target: targetIn(data) }),
  HUIFUNEW_RECHARGE_INFO: (data) => ({ kind: 'transfer', data: targetIn(data) }),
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

const OPEN = ['link', 'code', 'recharge', 'bankPage', 'sms'] as const;
/** A step that the payer finishes. Whoever has closed it can come back to it as long as the payment is under way. */
export type OpenStep = Extract<NextStep, { kind: (typeof OPEN)[number] }>;

export const isOpenStep = (step: NextStep): step is OpenStep => (OPEN as readonly string[]).includes(step.kind);

/** The step that a payment under way waits for, as far as its order tells: a screen that was left has forgotten it. */
export function stepUnderWay({ pay_state, transfer_type, pay_outside_url }: FundReceiptOrder): OpenStep | undefined {
  if (pay_state !== 'PAYING') return undefined;
  const target = transferTarget(pay_outside_url);
  if (target?.code) return { kind: 'recharge', target };
  return transfer_type === 'TRANSFER' ? { kind: 'sms' } : undefined;
}
