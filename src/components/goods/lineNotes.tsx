import type { ReactNode } from 'react';
import { CardFooterNotes } from '#/components/page/CardFooterNotes';

export interface TitledNote {
  title: string;
  content?: ReactNode;
}

/** The footer of a line's card: the notes of the line, or else the given ones that are not empty. */
export function lineNotes(memo?: string, others: readonly TitledNote[] = []): ReactNode[] {
  const notes = memo ? [{ title: undefined, content: memo }] : others.filter(({ content }) => content);
  return notes.map(({ title, content }) => <CardFooterNotes key={title ?? ''} label={title} value={content} />);
}
