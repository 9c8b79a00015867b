import dayjs, { type Dayjs } from 'dayjs';
import type { BranchOffer } from '#/services/branch/branchChoice';
import {
  back,
  type Comparison,
  comparedRange,
  comparedShift,
  PERIOD_ON_PERIOD,
  type PeriodType,
} from '#/services/dates/periods';
import { request } from '#/services/http/httpClient';
import { unreadable } from '#/services/http/reply';
import { getSession } from '#/services/session/session';
import { formatTimeToServer } from '#/trade/report/serverTime';

/** A request to the report service. Other fields are sent unchanged. */
export interface ReportRequest {
  /** "YYYY-MM-DD" */
  start?: string;
  end?: string;
  /** Determines the compared period. Isn't sent. */
  type?: PeriodType;
  branchNums?: number[];
  /** 1 compares whole business days, 2 up to the current time of day. */
  compareType?: number;
  dateType?: string;
  /** Two times "HH:mm" joined by "~". */
  timePeriod?: string;
  shiftTableBizday?: 'VISIBLE' | 'HIDE';
  vioReport?: 'TRUE';
  [field: string]: unknown;
}

export type ReportValue = string | number | null | undefined;

/** A reply of the report service. Columns of the compared period have "*" before their name. */
export interface ReportTable {
  header: string[];
  rows: ReportValue[][];
  /** The totals, if the reply has them. */
  summary?: ReportValue[];
}

/** A table as it is received, with null instead of an empty list. */
type AnsweredTable = { [Part in keyof ReportTable]?: ReportTable[Part] | null };
export const wholeTable = ({ header, rows, summary }: AnsweredTable = { summary: null }): ReportTable => ({
  header: header ?? [],
  rows: rows ?? [],
  summary: summary === null ? [] : summary,
});

export type ReportRecord = Record<string, ReportValue>;
export interface ReportRecords {
  rows: ReportRecord[];
  /** The totals, if the reply has them. */
  summary: ReportRecord | undefined;
}

type Form = Record<string, unknown>;
/** A requested column, with the replacement for an empty value. A number also converts all values to numbers. */
export type ReportField = string | readonly [column: string, whenEmpty: ReportValue];

const DAY = 'YYYYMMDD';
const TIME = 'YYYY-MM-DD HH:mm:ss';
const day = (date: string | Dayjs | undefined): string | undefined => (date ? dayjs(date).format(DAY) : undefined);
const serverTime = (time: Dayjs): string => formatTimeToServer(time.format(TIME));

/** Returns the fields that have a value. Undefined ones would overwrite those of an earlier layer. */
export const present = (fields: object | undefined): Form =>
  Object.fromEntries(Object.entries(fields ?? {}).filter(([, value]) => value !== undefined));

/** Returns the goods departments that the user is limited to, or undefined without a limit. */
export function ownDepartments(): string[] | undefined {
  const departments = getSession().user.appUserDepartment?.split(',').filter(Boolean);
  return departments?.length ? departments : undefined;
}

const REPORTS = '/vireon-report/cloud/v2/report/';
const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** Sends a request. Older reports need a form, the others use the report API. A complete path is used unchanged. */
async function send(name: string, { vioReport, ...form }: Form): Promise<ReportTable> {
  const { data } = name.startsWith('/vireon-report')
    ? await request.post(name, form)
    : vioReport
      ? await request.post(REPORTS + name, form, { headers: FORM })
      : await request.post(`${REPORTS}api/${name}`, form);
  const table = (data.content ?? data.result ?? data.data) as AnsweredTable | undefined;
  if (table?.rows === undefined) throw new Error(unreadable());
  return wholeTable(table);
}

interface Asked {
  query: ReportRequest;
  /** The fields prepared so far. */
  form: Form;
  comparison?: Comparison;
}

/** Returns the times for today until now and for the same hours of the compared day, also without a comparison. */
function untilNow({ query: { type, compareType, start }, comparison = PERIOD_ON_PERIOD }: Asked): Form {
  const [startTime, endTime] = [dayjs().startOf('day'), dayjs()];
  const today = startTime.format('YYYY-MM-DD');
  if (type !== '日' || compareType !== 2 || !start || day(start) !== day(today)) return {};
  const shift = comparedShift(type, { start: today, end: today }, comparison)!;
  return {
    startTime: serverTime(startTime),
    endTime: serverTime(endTime),
    '*startTime': serverTime(back(startTime, shift)),
    '*endTime': serverTime(back(endTime, shift)),
  };
}

/** Returns the first and the last second of the days in server time. */
function byServerTime({ form }: Asked): Form {
  const from = (date: unknown) => (date ? serverTime(dayjs(date as string).startOf('day')) : undefined);
  const to = (date: unknown) => (date ? serverTime(dayjs(date as string).endOf('day')) : undefined);
  const { start, end, '*start': comparedStart, '*end': comparedEnd } = form;
  return { start: from(start), end: to(end), '*start': from(comparedStart), '*end': to(comparedEnd) };
}

const isByCollection = ({ query }: Asked): boolean => query.dateType === '收款日期';

/** Fields that some reports need instead of the usual ones, by the name of the report without "newApi/". */
const OWN_FIELDS: Record<string, (asked: Asked) => Form> = {
  saleMemberReport: untilNow,
  itemReport: untilNow,
  wholesaleABCReport: byServerTime,
  transferABCReport: byServerTime,
  paymentNewReport: (asked) => (isByCollection(asked) ? byServerTime(asked) : {}),
  /** Starts two days earlier, as money may be collected late. */
  paymentNewTimeReport({ form }) {
    const { start, end, '*start': comparedStart, '*end': comparedEnd } = form as Record<string, string | undefined>;
    const earlier = (date?: string) => date && dayjs(date).subtract(2, 'day').format(DAY);
    return {
      ...{ startTime: start, endTime: end, '*startTime': comparedStart, '*endTime': comparedEnd },
      ...{ start: earlier(start), '*start': earlier(comparedStart) },
    };
  },
  customerDetailAnalysisReport({ query: { timePeriod } }) {
    if (!timePeriod) return {};
    const [from, to] = timePeriod.split('~');
    const today = dayjs().format('YYYY-MM-DD');
    return {
      ratioStart: formatTimeToServer(`${today} ${from}:00`),
      ratioEnd: formatTimeToServer(`${today} ${to}:59`),
    };
  },
  historyBusiness: ({ query, form }) =>
    query.type === '自定义' && form.shiftTableBizday === 'VISIBLE' ? { shiftTableBizday: 'HIDE' } : {},
};

/** Returns the days of the period and of the compared one. */
function periodForm({ start, end, type = '' }: ReportRequest, comparison?: Comparison): Form {
  const [from, to] = [start || end, end || start];
  const compared = comparison && from && to ? comparedRange(type, { start: from, end: to }, comparison) : undefined;
  return {
    start: day(start),
    end: day(end),
    ...(compared && start && { '*start': day(compared[0]) }),
    ...(compared && end && { '*end': day(compared[1]) }),
  };
}

/** Loads a report as a table. With `comparison` it has the figures of both periods. */
export async function getReport(name: string, query: ReportRequest, comparison?: Comparison): Promise<ReportTable> {
  // Without branches the back office could reply with figures of the whole company.
  if (query.branchNums?.length === 0) return wholeTable();
  const { start: _start, end: _end, type: _type, ...others } = query;
  const form = { ...periodForm(query, comparison), departments: ownDepartments(), ...present(others) };
  const asked = { query, form, comparison };
  const wanted = name === 'paymentNewReport' && isByCollection(asked) ? 'paymentNewTimeReport' : name;
  return send(wanted, { ...form, ...OWN_FIELDS[wanted.replace('newApi/', '')]?.(asked) });
}

export const isEmpty = (value: ReportValue): boolean => value === undefined || value === null || value === '';
/** Converts numbers that the back office sends as texts. */
export const numeric = (value: ReportValue): ReportValue =>
  typeof value === 'string' && value.trim() && Number.isFinite(Number(value)) ? Number(value) : value;

/** Returns the rows of a table as records by column name. */
export const recordsOf = ({ header, rows }: Pick<ReportTable, 'header' | 'rows'>): ReportRecord[] =>
  rows.map((cells) => Object.fromEntries(header.map((column, i) => [column, cells[i]])));

interface FetchOptions {
  /** The requested columns. */
  fields?: readonly ReportField[];
  /** False for reports that send all columns without a request for them. */
  autoVisible?: boolean;
  /** The compared period, if any. */
  comparison?: Comparison;
  /** Leaves out columns that the reply doesn't have, instead of treating them as empty. */
  onlyKnown?: boolean;
}

/** Loads a report as records by column name. */
export async function fetchReport(
  name: string,
  query: ReportRequest,
  { fields = [], autoVisible = true, comparison, onlyKnown = false }: FetchOptions = {},
): Promise<ReportRecords> {
  const columns = fields.map((field) => (typeof field === 'string' ? ([field, ''] as const) : field));
  const marks = autoVisible ? Object.fromEntries(columns.map(([column]) => [column, 'VISIBLE'])) : {};
  const table = await getReport(name, { ...marks, ...present(query) }, comparison);
  const { header, rows, summary: sums } = table;
  const isWhole = !onlyKnown || !rows.length;
  const filled = (record: ReportRecord): ReportRecord => {
    const told = isWhole ? columns : columns.filter(([column]) => header.includes(column));
    const wanted = told.map(([column, whenEmpty]) => {
      const value = record[column];
      return [column, isEmpty(value) ? whenEmpty : typeof whenEmpty === 'number' ? numeric(value) : value];
    });
    return { ...record, ...Object.fromEntries(wanted) };
  };
  const [summary] = recordsOf({ header, rows: sums ? [sums] : [] });
  return {
    rows: recordsOf(table).map(filled),
    summary: summary && (isWhole || sums?.length ? filled(summary) : summary),
  };
}

/** The period and the branches of a report screen. */
export interface ReportQuery {
  /** "YYYY-MM-DD" */
  start: string;
  end: string;
  type: PeriodType;
  branches: BranchOffer[];
  /** Whether only the branch of a pressed row can be shown. */
  isOneBranch?: boolean;
}

/**
 * Returns the ids of branches in the user centre. Pickers don't return them, so they are looked up by branch number.
 */
export function userCenterIds(branches: ReportQuery['branches']): number[] {
  const known = new Map(getSession().user.branchs.map((branch) => [branch.branchNum, branch.branchUserCenterId]));
  return branches.flatMap(({ branchNum }) => known.get(branchNum) ?? []);
}

/** Returns today, with all branches of the user or only the current one. */
export function getDefaultReportParams({ multiBranch }: { multiBranch?: boolean } = {}): ReportQuery {
  const { branchs, branchNum } = getSession().user;
  const own = branchs.find((branch) => branch.branchNum === branchNum) ?? branchs[0];
  const today = dayjs().format('YYYY-MM-DD');
  return { start: today, end: today, type: '日', branches: multiBranch === false ? (own ? [own] : []) : branchs };
}

/** Returns this year up to yesterday. On 1 January it is only that day. */
export function getDefaultReportParamsByYear(): ReportQuery {
  const [first, yesterday] = [dayjs().startOf('year'), dayjs().subtract(1, 'day')];
  const format = 'YYYY-MM-DD';
  return {
    start: first.format(format),
    end: (yesterday.isBefore(first) ? first : yesterday).format(format),
    type: '今年',
    branches: getSession().user.branchs,
  };
}
