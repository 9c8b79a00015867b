import { isUnanswered } from '#/documents/saveDocument';

/**
 * Takes a step that can be taken once, such as making a document void. When it is refused, an earlier try whose reply was
 * lost may have taken it already: `isDone` looks.
 */
export async function takeOnce<Reply>(
  step: Promise<Reply>,
  isDone: () => Promise<boolean>,
): Promise<Reply | undefined> {
  try {
    return await step;
  } catch (error) {
    if (!isUnanswered(error) && (await isDone().catch(() => false))) return undefined;
    throw error;
  }
}

/** Deletes a document. One that can't be read any more is deleted. */
export const deleteOnce = (deletion: Promise<void>, read: () => Promise<unknown>): Promise<void> =>
  takeOnce(deletion, () =>
    read().then(
      (found) => !found,
      (error) => !isUnanswered(error),
    ),
  );
