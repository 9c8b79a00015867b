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
type HomeAnalysis = Record<string, number | null>;

export const getHomePageData = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('all');
export const getDataHomePageSale = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('sale');
export const getDataHomePageCost = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('cost');
export const getDataHomePageReceive = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('receive');
export const getDataHomePageMember = analysis.post<HomeAnalysis | undefined, HomeAnalysisQuery>('customer');
