import { useRef } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { saveOnce } from '#/documents/saveOnce';
import type { OrderHead } from '#/services/goods/orderFields';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

export interface Step {
  audit: boolean;
  /** The user was asked already, in words of the screen's own. */
  isAsked?: boolean;
}

/** A text stops the document and is shown, false stops it after the check has said why itself. */
export type Verdict = string | boolean | undefined;
export type Check<Order> = (order: Order, step: Step) => Verdict | Promise<Verdict>;

/** "审核调出单" and "保存调出单". */
export const actionName = (noun: string, audit: boolean): string =>
  audit ? $t({ defaultMessage: '审核{noun}' }, { noun }) : $t({ defaultMessage: '保存{noun}' }, { noun });

/** The question before a save; it stands among the checks, where its turn is. */
export const asksFirst =
  (noun: () => string): Check<unknown> =>
  (_, { audit, isAsked }) => {
    if (isAsked) return true;
    const action = actionName(noun(), audit);
    return confirm($t({ defaultMessage: '请确认是否{action}?' }, { action }), { title: action });
  };

interface Options<Order extends OrderHead> {
  /** In the order in which they are made. */
  checks: readonly Check<Order>[];
  save: (order: Order, audit: boolean) => Promise<unknown>;
  /** What belongs to the document but travels apart, such as pictures. False, or an error, is a failure. */
  follow?: (orderFid: string, order: Order) => Promise<unknown>;
  /** Writes the document back into its draft. */
  keep: (order: Order) => void;
  /** Everything is stored. */
  onSaved: (orderFid: string, order: Order, audit: boolean) => void;
}

async function passes<Order>(checks: readonly Check<Order>[], order: Order, step: Step): Promise<boolean> {
  for (const check of checks) {
    const verdict = await check(order, step);
    if (verdict === false) return false;
    if (typeof verdict === 'string') {
      Modal.error(verdict);
      return false;
    }
  }
  return true;
}

/** Checks a document, asks, and stores it. Whatever fails on the way, the next press goes on where this one stopped. */
export function useDocumentSubmit<Order extends OrderHead>({
  checks,
  save,
  follow,
  keep,
  onSaved,
}: Options<Order>): (order: Order, step: Step) => Promise<void> {
  const isBusy = useRef(false);
  /** Saved, but not all that belongs to it. */
  const half = useRef<{ order: Order; audit: boolean; orderFid: string }>(undefined);

  const saveAgain = () =>
    confirm($t({ defaultMessage: '上次保存未收到回复，单据可能已经保存，请先在单据列表中查看。是否继续保存？' }));

  const { run } = useRequest(
    async (order: Order, audit: boolean) => {
      const stored = half.current;
      const isHalf = stored && stored.audit === audit && stored.order === order;
      const orderFid = isHalf ? stored.orderFid : await saveOnce(order, audit, { save, keep, saveAgain });
      if (orderFid === undefined) return;
      if (follow) {
        const saved = { ...order, orderFid, unanswered: undefined };
        const remember = () => {
          half.current = { order: saved, audit, orderFid };
          keep(saved);
        };
        const outcome = await follow(orderFid, order).catch((error: unknown) => {
          remember();
          throw error;
        });
        if (outcome === false) {
          remember();
          throw new Error($t({ defaultMessage: '单据已保存，但图片上传失败，请重试' }));
        }
      }
      half.current = undefined;
      return { orderFid, order, audit };
    },
    {
      onSuccess: (stored) => stored && onSaved(stored.orderFid, stored.order, stored.audit),
    },
  );

  return async (order, step) => {
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      if (await passes(checks, order, step)) await run(order, step.audit);
    } catch (error) {
      Modal.error(messageOf(error));
    } finally {
      isBusy.current = false;
    }
  };
}
