import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';

const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');

/** A layout of price tags that the back office keeps. */
export interface ReportFormatParam {
  report_id: string;
  report_name: string;
}

export interface ReportFormatQuery {
  /** "Tamblo价签打印" is printed by this device, "价签打印" by the back office. */
  report_type: 'Tamblo价签打印' | '价签打印';
  branch_nums: string;
  branch_region_num?: number;
}

interface ReportFormats {
  params?: ReportFormatParam[];
}

export const reportFormatParamsRead = retail.get<ReportFormats, ReportFormatQuery>('reportformatparams.read');
/** The same of the older kind. */
export const oldReportFormatParamsRead = retail.get<ReportFormats, ReportFormatQuery>('oldreportformatparams.read');

/** What the user's branch may print with. */
export function formatQuery(report_type: ReportFormatQuery['report_type']): ReportFormatQuery {
  const { user, unionUser } = getSession();
  const region = unionUser.branch?.region_id;
  return {
    report_type,
    branch_nums: String(user.branchNum),
    ...(region ? { branch_region_num: Number(region) } : {}),
  };
}
