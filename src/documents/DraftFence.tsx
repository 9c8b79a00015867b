import { type ReactNode, useState } from 'react';
import { Button } from '#/components/button/Button';
import { confirm } from '#/components/overlay/ask';
import { Fence } from '#/components/page/Fence';
import { TryAgain } from '#/components/page/TryAgain';
import { draftOf, ShownDrafts, type SliceOf } from '#/documents/documentStore';
import { lossOf } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';

interface Props {
  /** The route of the screen, and which part of it. */
  screen: string;
  /** Leads on once the unfinished documents are gone: to another screen, or back to this one. */
  onAnew: (tryAgain: () => void) => void;
  children: ReactNode;
}

/**
 * An error in a screen leaves everything else as it is, and the screen can be tried again. One that breaks twice may do so
 * over an unfinished document of an earlier version: whoever agrees to lose that begins anew.
 */
export function DraftFence({ screen, onAnew, children }: Props) {
  const [drafts] = useState(() => new Set<SliceOf<unknown>>());
  const [breaks, setBreaks] = useState(0);

  const beginAnew = async (tryAgain: () => void) => {
    const losses = [...drafts].flatMap((slice) => lossOf(slice) ?? []);
    const question = { ok: $t({ defaultMessage: '放弃旧单' }), isRisky: true };
    if (losses.length && !(await confirm(losses.join('\n'), question))) return;
    for (const slice of drafts) draftOf(slice).set(slice.initialState);
    onAnew(tryAgain);
  };
  const isBegun = () => [...drafts].some((slice) => draftOf(slice).get() !== slice.initialState);

  return (
    <Fence
      screen={screen}
      onCaught={() => setBreaks((before) => before + 1)}
      instead={(tryAgain) => (
        <TryAgain onPress={tryAgain}>
          {breaks > 1 && isBegun() && (
            <Button type="ghost" onPress={() => void beginAnew(tryAgain)}>
              {$t({ defaultMessage: '放弃旧单，重新开始' })}
            </Button>
          )}
        </TryAgain>
      )}
    >
      <ShownDrafts value={drafts}>{children}</ShownDrafts>
    </Fence>
  );
}
