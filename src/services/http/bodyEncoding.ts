import { encodeForm } from '#/services/http/formEncoding';
import { headerOf, isRecord, type OutboundRequest, type OutboundStep, withHeaders } from '#/services/http/outbound';
import { toWholesaleBody } from '#/services/http/wholesaleKeys';

const FORM = 'application/x-www-form-urlencoded';
const REPORTS = /^\/vireon-report\/(cloud\/v2\/report\/(api|newApi)\/|queryInventory$)/;

export const isWholesale = ({ path }: Pick<OutboundRequest, 'path'>) => path.startsWith('/vireon-whs/');

const isForm = ({ method, headers }: OutboundRequest) =>
  method === 'POST' && Boolean(headerOf(headers, 'Content-Type')?.toLowerCase().startsWith(FORM));

/** Encodes the body: as a form for the reports and for callers who ask for one, otherwise as JSON. */
export const encodeBody: OutboundStep = (request) => {
  const { path, body } = request;
  if (REPORTS.test(path)) {
    const headers = withHeaders(request.headers, { 'Content-Type': FORM });
    return { ...request, headers, body: isRecord(body) ? encodeForm(body, 'repeated') : body };
  }
  if (body instanceof FormData) return { ...request, headers: withoutContentType(request.headers) };
  if (isRecord(body) && isForm(request)) return { ...request, body: encodeForm(body, 'indexed') };
  if (body == null || typeof body === 'string' || body instanceof Blob) return request;
  return {
    ...request,
    headers: withHeaders({ 'Content-Type': 'application/json' }, request.headers),
    body: JSON.stringify(isWholesale(request) ? toWholesaleBody(body) : body),
  };
};

/** Only `fetch` knows the boundary between the parts of a multipart body, so it sets the header. */
const withoutContentType = (headers: Record<string, string>) =>
  Object.fromEntries(Object.entries(headers).filter(([name]) => name.toLowerCase() !== 'content-type'));
