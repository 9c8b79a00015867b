import { isRecord, type OutboundRequest, type OutboundStep, withHeaders } from '#/services/http/outbound';
import { appManifest } from '#/services/platform/buildConfig';
import { getSession } from '#/services/session/session';

interface HeaderRule {
  /** Applies to paths that begin with one of these. */
  services: string[];
  headers: (request: OutboundRequest) => Record<string, string>;
  /** Keeps a header of the same name from the caller. */
  yields?: boolean;
}

const BRANCH_FIELDS = ['branchNums', 'branchNum', 'branchNumString'];

/** The branches that a request concerns; 0 and empty mean none. */
function branchNums({ body, params }: OutboundRequest): Record<string, string> {
  const named = [body, params].filter(isRecord).flatMap((record) => BRANCH_FIELDS.map((field) => record[field]));
  const found = named.find((value) => value && String(value));
  return found ? { 'x-branch-nums': String(found) } : {};
}

const rules: HeaderRule[] = [
  { services: ['/vireon-whs/', '/vireon-center/', '/vireon-report/'], headers: branchNums, yields: true },
  {
    services: ['/vireon-center/'],
    headers: () => ({
      'x-app-version': appManifest.dist,
      'x-login-branch_num': String(getSession().user.branchNum),
    }),
  },
  { services: ['/vireon-whs/'], headers: () => ({ 'app-platform': 'vio' }), yields: true },
  { services: ['/zorvane-server-v2/'], headers: () => ({ source: 'APP' }), yields: true },
  { services: ['/vireon-wms/'], headers: () => ({ 'Book-Code': getSession().user.bookCode }) },
];

/** Adds the headers that the called service asks for. */
export const addServiceHeaders: OutboundStep = (request) => {
  let { headers } = request;
  for (const rule of rules) {
    if (!rule.services.some((prefix) => request.path.startsWith(prefix))) continue;
    const own = rule.headers(request);
    headers = rule.yields ? withHeaders(own, headers) : withHeaders(headers, own);
  }
  return { ...request, headers };
};
