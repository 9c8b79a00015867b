import type { FundReceiptOrder, PayOrAppealResult } from '#/services/fund/fundPaymentService';
import { type TransferTarget, transferTarget } from '#/services/fund/transferTarget';
import { $t } from '#/services/text/intl';

export type NextStep =
  | { kind: 'done' }
  /** Goods without enough stock, as listed by the server. */
  | { kind: 'shortage'; text: string }
  | { kind: 'sms' }
  | { kind: 'bankPage'; html: string }
  /** A link that opens outside the app. */
  | { kind: 'link'; url: string }
  /** A code for another phone to scan. */
  | { kind: 'code'; text: string; app?: 'wechat' }
  | { kind: 'recharge'; target: TransferTarget }
  /** A bank transfer. `amount` is that of a transfer that has already started. */
  | { kind: 'transfer'; data: TransferTarget; amount?: number };

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: '\u00a0' };

/** Decodes HTML entities. */
export const decodeHtml = (text: string): string =>
  text.replace(/&(?:#x([0-9a-f]+)|#(\d+)|(\w+));/gi, (entity, hex, decimal, name) =>
    name ? (ENTITIES[name] ?? entity) : String.fromCodePoint(hex ? Number.parseInt(hex, 16) : Number(decimal)),
  );

function targetIn(text: string): TransferTarget {
  const target = transferTarget(text);
  if (!target) throw new Error(missing.RECHARGE_INFO());
  return target;
}

/** The messages for steps whose data is missing. */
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

/** Returns the next step from the reply to a payment or an appeal. Throws if the data for the step is missing. */
export function nextPaymentStep(answer: PayOrAppealResult | string | null | undefined): NextStep {
  // For orders that are paid by code, the reply is a new code.
  if (typeof answer === 'string') return answer ? { kind: 'code', text: answer } : { kind: 'done' };
  const { error_msg, action, outside_url } = answer ?? {};
  if (error_msg) return { kind: 'shortage', text: error_msg };
  if (action === 'VERIFICATION') return { kind: 'sms' };
  if (isKnown(action)) {
    if (!outside_url) throw new Error(missing[action]());
    return steps[action](outside_url);
  }
  if (outside_url) return { kind: 'link', url: outside_url };
  // A step that the app doesn't know has still to be taken. Callers read the order, which may be paid.
  if (action) throw new Error(missing.RECHARGE_INFO());
  return { kind: 'done' };
}

const OPEN = ['link', 'code', 'recharge', 'bankPage', 'sms'] as const;
/** A step that the payer has to finish. It can be opened again while the payment isn't settled. */
export type OpenStep = Extract<NextStep, { kind: (typeof OPEN)[number] }>;

export const isOpenStep = (step: NextStep): step is OpenStep => (OPEN as readonly string[]).includes(step.kind);

/** Returns the open step of a payment, as far as the order has it. Needed after the payment screen was closed. */
export function stepUnderWay({ pay_state, transfer_type, pay_outside_url }: FundReceiptOrder): OpenStep | undefined {
  if (pay_state !== 'PAYING') return undefined;
  const target = transferTarget(pay_outside_url);
  if (target?.code) return { kind: 'recharge', target };
  return transfer_type === 'TRANSFER' ? { kind: 'sms' } : undefined;
}
