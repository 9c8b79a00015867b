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
import { sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { formatTimeToServer } from '#/trade/report/serverTime';

/** What the report service is asked for. Fields that aren't named here are sent as they are. */
export interface ReportRequest {
  /** "YYYY-MM-DD" */
  start?: string;
  end?: string;
  /** Chooses the compared period; it isn't sent. */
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

/** A report as it arrives. A column of the compared period is named "*" and the column's name. */
export interface ReportTable {
  header: string[];
  rows: ReportValue[][];
  summary: ReportValue[];
}

export type ReportRecord = Record<string, ReportValue>;
export interface ReportRecords {
  rows: ReportRecord[];
  summary: ReportRecord;
}

type Form = Record<string, unknown>;
/** A wanted column, with what stands in for an empty value. */
export type ReportField = string | readonly [column: string, whenEmpty: ReportValue];

const DAY = 'YYYYMMDD';
const TIME = 'YYYY-MM-DD HH:mm:ss';
const day = (date: string | Dayjs | undefined): string | undefined => (date ? dayjs(date).format(DAY) : undefined);
const serverTime = (time: Dayjs): string => formatTimeToServer(time.format(TIME));

/** The fields that have a value. One without would take away what an earlier layer has set. */
export const present = (fields: object | undefined): Form =>
  Object.fromEntries(Object.entries(fields ?? {}).filter(([, value]) => value !== undefined));

/** The goods departments that the user's reports are limited to; absent without a limit. */
export function ownDepartments(): string[] | undefined {
  const departments = getSession().user.appUserDepartment?.split(',').filter(Boolean);
  return departments?.length ? departments : undefined;
}

const REPORTS = '/vireon-report/cloud/v2/report/';
const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** Older reports are asked by form, the others through the report API; a full path stays as it is. */
async function send(name: string, { vioReport, ...form }: Form): Promise<ReportTable> {
  const { data } = name.startsWith('/vireon-report')
    ? await request.post(name, form)
    : vioReport
      ? await request.post(REPORTS + name, form, { headers: FORM })
      : await request.post(`${REPORTS}api/${name}`, form);
  const table = (data.content ?? data.result ?? data.data) as Partial<ReportTable> | undefined;
  if (!table?.header || !table.rows) throw new Error(unreadable());
  return table as ReportTable;
}

/** Today up to this minute, beside the same hours of the compared day. */
function todayWindow(comparison: Comparison): Form {
  const [startTime, endTime] = [dayjs().startOf('day'), dayjs()];
  const today = startTime.format('YYYY-MM-DD');
  const shift = comparedShift('日', { start: today, end: today }, comparison)!;
  return {
    startTime: serverTime(startTime),
    endTime: serverTime(endTime),
    '*startTime': serverTime(back(startTime, shift)),
    '*endTime': serverTime(back(endTime, shift)),
  };
}

const looksAtNow = ({ type, compareType, start }: ReportRequest): boolean =>
  type === '日' && compareType === 2 && !!start && dayjs(start).isSame(dayjs(), 'day');

const BY_TIME_OF_DAY = ['saleMemberReport', 'newApi/saleMemberReport', 'itemReport', 'newApi/itemReport'];

/** The fields that both kinds of reports begin with: the days of the period, and of the one it is compared with. */
function periodForm({ start, end, type = '' }: ReportRequest, comparison?: Comparison): Form {
  const [from, to] = [start || end, end || start];
  const compared = comparison && from && to ? comparedRange(type, { start: from, end: to }, comparison) : undefined;
  return {
    start: day(start),
    end: day(end),
    departments: ownDepartments(),
    ...(compared && start && { '*start': day(compared[0]) }),
    ...(compared && end && { '*end': day(compared[1]) }),
  };
}

/** A report about no branches is empty. Asked without them, the back office could answer for the whole company. */
const isAboutNothing = ({ branchNums }: ReportRequest): boolean => branchNums?.length === 0;

interface FetchOptions {
  fields?: ReportField[];
  compare?: boolean;
  /** Asks for the wanted columns. */
  autoVisible?: boolean;
  YoYAndMoMParam?: Comparison;
}

/** A report as records keyed by column name. */
export async function fetchReport(
  name: string,
  query: ReportRequest,
  options: FetchOptions = {},
): Promise<ReportRecords> {
  const { fields = [], compare = false, autoVisible = true, YoYAndMoMParam = PERIOD_ON_PERIOD } = options;
  const { start: _start, end: _end, type: _type, ...others } = query;
  const columns = fields.map((field) => (typeof field === 'string' ? ([field, ''] as const) : field));
  const form: Form = {
    ...periodForm(query, compare ? YoYAndMoMParam : undefined),
    ...(autoVisible && Object.fromEntries(columns.map(([column]) => [column, 'VISIBLE']))),
    ...present(others),
  };
  if (BY_TIME_OF_DAY.includes(name) && looksAtNow(query)) {
    Object.assign(form, todayWindow(YoYAndMoMParam));
  }
  if (name === 'newApi/customerDetailAnalysisReport' && query.timePeriod) {
    const [from, to] = query.timePeriod.split('~');
    const today = dayjs().format('YYYY-MM-DD');
    form.ratioStart = formatTimeToServer(`${today} ${from}:00`);
    form.ratioEnd = formatTimeToServer(`${today} ${to}:59`);
  }
  if (name === 'historyBusiness' && query.type === '自定义' && form.shiftTableBizday === 'VISIBLE')
    form.shiftTableBizday = 'HIDE';

  const { header, rows, summary } = isAboutNothing(query) ? NOTHING : await send(name, form);
  if (!summary) throw new Error(unreadable());
  const record = (values: ReportValue[]): ReportRecord => {
    const found: ReportRecord = Object.fromEntries(header.map((column, i) => [column, values[i]]));
    for (const [column, whenEmpty] of columns) if (isEmpty(found[column])) found[column] = whenEmpty;
    return found;
  };
  return { rows: rows.map(record), summary: record(summary) };
}

const NOTHING: ReportTable = { header: [], rows: [], summary: [] };

export const isEmpty = (value: ReportValue): boolean => value === undefined || value === null || value === '';

interface TableOptions {
  useCompare?: boolean;
  /** What the period is compared with. Default: the one before. */
  comparison?: Comparison;
  /** Adds the columns up here instead of taking the reply's summary. */
  useSummary?: boolean;
}

/** Reports whose days are asked for as server times. */
const BY_SERVER_TIME = ['wholesaleABCReport', 'transferABCReport'];

/** A report as the raw table. */
export async function getReport(name: string, query: ReportRequest, options: TableOptions = {}): Promise<ReportTable> {
  if (isAboutNothing(query)) return NOTHING;
  const { start: _start, end: _end, type: _type, ...others } = query;
  const { useCompare, comparison = PERIOD_ON_PERIOD } = options;
  const form: Form = { ...periodForm(query, useCompare ? comparison : undefined), ...present(others) };
  const table = await sendTable(name, form, query, comparison);
  return options.useSummary ? { ...table, summary: sumColumns(table) } : table;
}

function sendTable(name: string, form: Form, query: ReportRequest, comparison: Comparison): Promise<ReportTable> {
  const collected = query.dateType === '收款日期';
  if ((name === 'itemReport' || name === 'newApi/itemReport') && looksAtNow(query)) {
    return send(name, { ...form, ...todayWindow(comparison) });
  }
  if (name === 'paymentNewReport' && collected) {
    const { start, end, '*start': comparedStart, '*end': comparedEnd } = form as Record<string, string | undefined>;
    const times = { startTime: start, endTime: end, '*startTime': comparedStart, '*endTime': comparedEnd };
    const earlier = (date?: string) => date && dayjs(date).subtract(2, 'day').format(DAY);
    return send('paymentNewTimeReport', { ...form, ...times, start: earlier(start), '*start': earlier(comparedStart) });
  }
  if (BY_SERVER_TIME.includes(name) || (name === 'newApi/paymentNewReport' && collected)) {
    const from = (date: unknown) => (date ? serverTime(dayjs(date as string).startOf('day')) : undefined);
    const to = (date: unknown) => (date ? serverTime(dayjs(date as string).endOf('day')) : undefined);
    const { start, end, '*start': comparedStart, '*end': comparedEnd } = form;
    return send(name, {
      ...form,
      start: from(start),
      end: to(end),
      '*start': from(comparedStart),
      '*end': to(comparedEnd),
    });
  }
  return send(name, form);
}

/** Amounts may arrive as texts. */
const sumColumns = ({ header, rows }: ReportTable): number[] => header.map((_, i) => sum(rows.map((row) => row[i])));

/** The period and the branches that a report screen shows. */
export interface ReportQuery {
  /** "YYYY-MM-DD" */
  start: string;
  end: string;
  type: PeriodType;
  branches: BranchOffer[];
  /** It is about the branch of a pressed row, and no other can be chosen. */
  isOneBranch?: boolean;
}

/** The ids by which the user centre knows branches. Pickers don't return them, so they are looked up by the numbers. */
export function userCenterIds(branches: ReportQuery['branches']): number[] {
  const known = new Map(getSession().user.branchs.map((branch) => [branch.branchNum, branch.branchUserCenterId]));
  return branches.flatMap(({ branchNum }) => known.get(branchNum) ?? []);
}

/** Today, for all of the user's branches or only the one they work for. */
export function getDefaultReportParams({ multiBranch }: { multiBranch?: boolean } = {}): ReportQuery {
  const { branchs, branchNum } = getSession().user;
  const own = branchs.find((branch) => branch.branchNum === branchNum) ?? branchs[0];
  const today = dayjs().format('YYYY-MM-DD');
  return { start: today, end: today, type: '日', branches: multiBranch === false ? (own ? [own] : []) : branchs };
}

/** This year up to yesterday; on 1 January it is that day alone. */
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
