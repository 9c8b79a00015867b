import { request } from '#/services/http/httpClient';
import type { ResponseEnvelope } from '#/services/http/reply';

type Payload = 'content' | 'result' | 'data';
type Method = 'get' | 'post' | 'patch' | 'delete';

interface CallOptions<Sent, Answer> {
  /** Where the payload lies, when it isn't where the service usually keeps it; "envelope" gives the whole reply. */
  payload?: Payload | 'envelope';
  /** What goes over the wire, when it isn't the argument as it stands. */
  write?: (sent: Sent) => object | string | undefined;
  /** What callers get, when it isn't the payload as it stands. */
  read?: (payload: never, sent: Sent) => Answer;
  headers?: Record<string, string> | ((sent: Sent) => Record<string, string>);
  /** Sent without the user's token: the calls made before anybody is signed in. */
  anonymous?: boolean;
  /** The body travels as a form instead of JSON. */
  form?: boolean;
  timeout?: number;
}

/** A call without an argument is `call()`, any other `call(sent)`. */
type Call<Sent, Answer> = [Sent] extends [undefined]
  ? () => Promise<Answer>
  : undefined extends Sent
    ? (sent?: Sent) => Promise<Answer>
    : (sent: Sent) => Promise<Answer>;

/** A path that holds its argument, such as a document number, takes the place of parameters and body. */
type Path<Sent> = string | ((sent: Sent) => string);

const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/**
 * Makes the calls of one back-office service, a line each:
 *
 *     const center = backOffice('/vireon-center/v2', 'content');
 *     export const getUnits = center.get<Unit[]>('/basic/itemUnit/find');
 *     export const saveOrder = center.post<SavedOrder, OrderForm>('/chain/transferOutOrder/saveOrUpdate');
 */
export function backOffice(prefix: string, usualPayload: Payload) {
  const maker =
    (method: Method) =>
    <Answer, Sent = undefined>(path: Path<Sent>, options: CallOptions<Sent, Answer> = {}) => {
      const { payload = usualPayload, write, read, headers, anonymous, form, timeout } = options;
      const call = async (sent: Sent): Promise<Answer> => {
        const inPath = typeof path === 'function';
        const url = prefix + (inPath ? path(sent) : path);
        const wire = write ? write(sent) : inPath ? undefined : (sent as object | undefined);
        const extra = {
          ...(typeof headers === 'function' ? headers(sent) : headers),
          ...(anonymous && { Authorization: '' }),
          ...(form && FORM),
        };
        const reply =
          method === 'get' || method === 'delete'
            ? await request[method]<ResponseEnvelope>(url, { params: wire as object, headers: extra, timeout })
            : await request[method]<ResponseEnvelope>(url, wire, { headers: extra, timeout });
        const found = payload === 'envelope' ? reply.data : reply.data[payload];
        return read ? read(found as never, sent) : (found as Answer);
      };
      return call as Call<Sent, Answer>;
    };
  return { get: maker('get'), post: maker('post'), patch: maker('patch'), delete: maker('delete') };
}
