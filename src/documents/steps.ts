import { Stopped } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { passChecks } from '#/documents/saveDocument';
import type { DocumentCheck } from '#/documents/savedKind';
import { unsureSaves } from '#/documents/unsureSaves';
import { useCover } from '#/documents/useCover';

/** One thing that can be done with a record that the back office keeps. `Now` is the record with all that decides about it. */
export interface Step<Now, Reply = unknown> {
  text: string;
  /** It takes money or goods back, and mustn't look like the way on. */
  undoes?: boolean;
  /** What state and rights allow. Asked when it is drawn, and again of the record that the checks hand on. */
  isOffered: (now: Now) => boolean;
  /** Refuse, ask, or hand on what has become of the record, made in their order. A typed answer travels in `Now`. */
  checks?: readonly DocumentCheck<Now, void>[];
  /** A call that is declared with `once` or `afterLook`, or the way to a screen. */
  act(now: Now): Reply | Promise<Reply>;
  /** What the user sees next. Without it the record is read again and stays. */
  after?(now: Now, reply: Reply): void;
}

/** Takes the steps of a record, one at a time. `reload` reads it again, also after a failure: it may have changed. */
export function useSteps(reload: () => void): <Now>(step: Step<Now>, now: Now) => Promise<void> {
  const { cover, isGone } = useCover();
  const renew = () => (isGone() ? unsureSaves.next() : reload());
  return (step, now) =>
    cover(async () => {
      try {
        const { doc, next, says } = await passChecks(step.checks ?? [], now, undefined);
        if (says) Modal.error(says);
        // A check may have changed the record before the next one has refused it.
        if (next !== 'goOn') return doc === now ? () => {} : renew;
        if (!step.isOffered(doc)) return renew;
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
