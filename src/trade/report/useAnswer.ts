import { type Load, useLoad } from '#/components/hooks/useLoad';

/**
 * Loads figures again when the contents of the question change, or when the user chooses the same period again.
 * Compares contents, as screens create a new report object with every render.
 */
export function useAnswer<Asked extends { query: object }, Answer>(
  question: Asked,
  load: (question: Asked) => Promise<Answer>,
): Load<Answer> {
  const contents = JSON.stringify(question);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the contents stand for the question, which names all that varies.
  return useLoad(() => load(question), [contents, question.query]);
}
