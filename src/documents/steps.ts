import { Stopped } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { passChecks } from '#/documents/passChecks';
import type { DocumentCheck } from '#/documents/savedKind';
import { unsureSaves } from '#/documents/unsureSaves';
import { useCover } from '#/documents/useCover';
import { $t } from '#/services/text/intl';

/** A step that can be taken with a saved record. `Now` is the record, with all that the step depends on. */
export interface Step<Now, Reply = unknown> {
  text: string;
  /** Takes money or goods back, so its button must not look like the main one. */
  undoes?: boolean;
  /** Whether state and rights allow the step. Called when it is drawn, and for the record that each check returns. */
  isOffered: (now: Now) => boolean;
  /** Checks that refuse, ask, or return the record as it is now, in their order. A typed answer travels in `Now`. */
  checks?: readonly DocumentCheck<Now, void>[];
  /** A call that is declared with `once` or `afterLook`, or the way to a screen. */
  act(now: Now): Reply | Promise<Reply>;
  /** Called after the step, such as to open the next screen. Without it the record is read again and stays. */
  after?(now: Now, reply: Reply): void;
}

/** Takes the steps of a record, one at a time. `reload` reads it again, also after a failure: it may have changed. */
export function useSteps(reload: () => void): <Now>(step: Step<Now>, now: Now) => Promise<void> {
  const { cover, isGone } = useCover();
  const renew = () => (isGone() ? unsureSaves.next() : reload());
  return <Now>(step: Step<Now>, now: Now) =>
    cover(async () => {
      // Runs after each check, as the next one may already write.
      const isStillOffered = (doc: Now): true => {
        if (step.isOffered(doc)) return true;
        throw new Error($t({ defaultMessage: '状态已改变，请核对后再操作' }));
      };
      const checks = (step.checks ?? []).flatMap((check) => [check, isStillOffered]);
      try {
        const { doc, next, says } = await passChecks(checks, now, undefined);
        if (says) Modal.error(says);
        // A check may have changed the record before the next one refused.
        if (next !== 'goOn') return doc === now ? () => {} : renew;
        isStillOffered(doc);
        const reply = await step.act(doc);
        return () => (step.after && !isGone() ? step.after(doc, reply) : renew());
      } catch (error) {
        return () => {
          renew();
          if (!(error instanceof Stopped)) tellFailure(error);
        };
      }
    });
}
