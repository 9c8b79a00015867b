import { backOffice } from '#/services/http/calls';

/** The online mall. Its keys are snake_case, here as on the wire. */
export const mall = backOffice('/zorvane-server-v2/quorix.zorvane.business.', 'result');

/** Answers the whole reply. */
export const whole = { payload: 'envelope' } as const;

export interface MallEnvelope<Result = unknown> {
  code: number | string;
  msg?: string;
  result: Result;
}

/** A page of the mall's lists. */
export interface MallPage<Entry> {
  content?: Entry[];
}

export interface MallOption<Value = number> {
  label: string;
  value: Value;
}
