import type { ReactNode } from 'react';
import { CardFooterNotes } from '#/components/page/CardFooterNotes';

export interface TitledNote {
  title: string;
  content?: ReactNode;
}

/** What stands at the foot of a line's card: its notes, or where it has none the given ones that say something. */
export function lineNotes(memo?: string, others: readonly TitledNote[] = []): ReactNode[] {
  const notes = memo ? [{ title: undefined, content: memo }] : others.filter(({ content }) => content);
  return notes.map(({ title, content }) => <CardFooterNotes key={title ?? ''} label={title} value={content} />);
}
