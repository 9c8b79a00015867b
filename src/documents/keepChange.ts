import { Toast } from '#/components/overlay/Toast';
import type { Changed } from '#/services/documents/changeLine';

/** Stores what a stepper or a scan has made of a line, or says why the line stays as it was. */
export function keepChange<Line, Kept>({ line, problem }: Changed<Line>, save: (line: Line) => Kept): Kept | undefined {
  if (!problem) return save(line);
  Toast.info(problem);
  return undefined;
}
