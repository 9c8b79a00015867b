import { backOffice } from '#/services/http/calls';

/** The online mall. Its keys are snake_case, here as on the wire. */
export const mall = backOffice('/zorvane-server-v2/quorix.zorvane.business.', 'result');

/** Returns the whole reply instead of its payload. */
export const whole = { payload: 'envelope' } as const;

export interface MallEnvelope<Result = unknown> {
  code: number | string;
  msg?: string;
  result: Result;
}

/** The requested page of a list; the first one is 1. */
export interface MallPaging {
  page_number?: number;
  page_size?: number;
}

/** The order of a list, such as the newest first. */
export type MallSort = { property: string; direction: 'ASC' | 'DESC' }[];

/** A page of the mall's lists. */
export interface MallPage<Entry> {
  content?: Entry[];
}

export interface MallOption<Value = number> {
  label: string;
  value: Value;
}
