import { backOffice } from '#/services/http/calls';

const analysis = backOffice('/vireon-report/report/center/quorix.vireon.datahomepageanalysis.', 'content');

export interface HomeAnalysisQuery {
  dateFrom: string;
  dateTo: string;
  /** The period that it is compared with. */
  lastDateFrom: string;
  lastDateTo: string;
  branchNums: number[];
  itemDepartments?: string[];
  /** The figures asked for. */
  names: string[];
}

/** Each figure under its name, and that of the compared period under the name followed by "Month". */
type HomeAnalysis = Record<string, number | string | null>;

export const getHomePageData = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('all');
/** Reads the sales of the analysis on the home page. @public */
export const getDataHomePageSale = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('sale');
/** Reads its costs. @public */
export const getDataHomePageCost = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('cost');
/** Reads the money taken in. @public */
export const getDataHomePageReceive = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('receive');
/** Reads the figures of members. @public */
export const getDataHomePageMember = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('customer');
