import { Toast } from '#/components/overlay/Toast';
import type { Changed } from '#/services/documents/changeLine';

/** Stores what a stepper or a scan has made of a line, or says why the line stays as it was. */
export function keepChange<Line>({ line, problem }: Changed<Line>, save: (line: Line) => void): void {
  if (problem) Toast.info(problem);
  else save(line);
}
