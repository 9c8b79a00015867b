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

/** Which page of a list is asked for; the first one is 1. */
export interface MallPaging {
  page_number?: number;
  page_size?: number;
}

/** The newest first, or any other order. */
export type MallSort = { property: string; direction: 'ASC' | 'DESC' }[];

/** A page of the mall's lists. */
export interface MallPage<Entry> {
  content?: Entry[];
}

export interface MallOption<Value = number> {
  label: string;
  value: Value;
}
