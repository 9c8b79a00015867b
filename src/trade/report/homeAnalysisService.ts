import { backOffice } from '#/services/http/calls';

const analysis = backOffice('/vireon-report/report/center/quorix.vireon.datahomepageanalysis.', 'content');

export interface HomeAnalysisQuery {
  dateFrom: string;
  dateTo: string;
  /** The compared period. */
  lastDateFrom: string;
  lastDateTo: string;
  branchNums: number[];
  itemDepartments?: string[];
  /** The requested figures. */
  names: string[];
}

/** The figures by name. Those of the compared period have "Month" after the name. */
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
