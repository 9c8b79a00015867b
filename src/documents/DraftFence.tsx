import { type ReactNode, useState } from 'react';
import { Button } from '#/components/button/Button';
import { Fence } from '#/components/page/Fence';
import { TryAgain } from '#/components/page/TryAgain';
import { draftOf, ShownDrafts, type SliceOf } from '#/documents/documentStore';
import { mayReplace } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';

interface Props {
  /** Names the screen, or a part of it, in crash reports. */
  screen: string;
  /** Called after the unfinished documents are dropped: opens another screen, or draws this one with `tryAgain`. */
  onAnew: (tryAgain: () => void) => void;
  children: ReactNode;
}

/**
 * Catches an error of a screen, so that the rest of the app keeps working and the user can try again. After a second
 * error it offers to drop the unfinished document, which may come from an earlier version.
 */
export function DraftFence({ screen, onAnew, children }: Props) {
  const [drafts] = useState(() => new Set<SliceOf<unknown>>());
  const [breaks, setBreaks] = useState(0);

  const beginAnew = async (tryAgain: () => void) => {
    for (const slice of drafts) if (!(await mayReplace({ slice }))) return;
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
