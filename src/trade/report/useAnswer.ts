import { type Load, useLoad } from '#/components/hooks/useLoad';

/**
 * Loads figures again when the question has other contents, or when the user has chosen the same period once more. The
 * report that a screen declares is made anew whenever it is drawn, so that it can't be compared itself.
 */
export function useAnswer<Asked extends { query: object }, Answer>(
  question: Asked,
  load: (question: Asked) => Promise<Answer>,
): Load<Answer> {
  const contents = JSON.stringify(question);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the contents stand for the question, which names all that varies.
  return useLoad(() => load(question), [contents, question.query]);
}
