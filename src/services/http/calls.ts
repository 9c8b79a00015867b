import { processError } from '#/services/diagnostics/crashReport';
import { type RequestOptions, request } from '#/services/http/httpClient';
import { isRecord } from '#/services/http/outbound';
import { type Reply, RequestError, unreadable } from '#/services/http/reply';
import { type Defaults, withDefaults } from '#/services/http/withDefaults';
import { withoutNulls } from '#/services/http/withoutNulls';
import { may, noRight, type Right } from '#/services/rights/may';

type Payload = 'content' | 'result' | 'data';
type Method = 'get' | 'post' | 'patch' | 'delete';
type List = readonly unknown[];

interface CallOptions<Sent, Read, Answer> {
  /** The field with the payload, if it isn't the service's usual one. "envelope" returns the whole reply. */
  payload?: Payload | 'envelope';
  /** The right to make the call. Without it nothing is sent, from any screen. */
  right?: Right | ((sent: Sent) => Right | undefined);
  /** Converts the argument into the body, or into the query of a call without one. */
  write?: (sent: Sent) => object | string | undefined;
  /** Returns the query of a call with a body. */
  query?: (sent: Sent) => object;
  /**
   * Defaults for fields that the service leaves out, such as an empty list: `{ details: [] }`. For a list they apply to
   * each row. Don't use 0 for numbers that users read or pay; declare these optional.
   */
  defaults?: Defaults<NonNullable<Answer extends readonly (infer Row)[] ? Row : Answer>>;
  /** Converts the payload for callers. */
  read?: (payload: Read, sent: Sent) => Answer;
  /** Leaves null in the answer, for calls where null has a meaning of its own. */
  keepsNulls?: boolean;
  headers?: Record<string, string> | ((sent: Sent) => Record<string, string>);
  /** Sends no token: for calls before the sign-in. */
  anonymous?: boolean;
  /** The body travels as a form instead of JSON. */
  form?: boolean;
  timeout?: number;
  /** Returns the function that receives the uploaded share of a file. */
  progress?: (sent: Sent) => RequestOptions['onProgress'];
}

/** A call without an argument is `call()`, any other `call(sent)`. */
type Call<Sent, Answer> = [Sent] extends [undefined]
  ? () => Promise<Answer>
  : undefined extends Sent
    ? (sent?: Sent) => Promise<Answer>
    : (sent: Sent) => Promise<Answer>;

/** The argument of a path, escaped, because a scanned document number may hold "/", "?" or "%". */
type Parts<Sent> = [Sent] extends [string | number] ? string : { readonly [Name in keyof Sent]: string };

/** A path that holds its argument, such as a document number, takes the place of parameters and body. */
type Path<Sent> = string | ((parts: Parts<Sent>) => string);

/** `object` names no fields, so misspelt ones would compile. */
type IsVague<Type> = Type extends object ? ([keyof Type] extends [never] ? true : false) : false;

/** A declaration only compiles if it names the types of its argument and its answer. */
type Declared<Answer, Sent, Given> = true extends IsVague<Answer> | IsVague<Sent>
  ? 'name the fields that are sent and answered'
  : Given;

/**
 * `get` and `post` answer undefined for an empty reply. Lists are declared with `getList` and `postList`, which answer
 * [].
 */
type NoList<Answer, Given> = [Extract<Answer, List>] extends [never] ? Given : 'a list is declared with getList<Row>';

/** An empty reply is null or undefined. Callers get undefined for both. */
type NoNull<Answer, Given> = [Extract<Answer, null>] extends [never] ? Given : 'no record is undefined';

/** The same error as the refusal that the back office would send. */
const refused = (): RequestError => new RequestError(noRight(), { status: 403, headers: {}, data: {} });

const FORM = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** Commas stay unescaped in lists of numbers; paths may hold them. */
const escaped = (part: unknown): string => encodeURIComponent(String(part)).replaceAll('%2C', ',');

const partsOf = <Sent>(sent: Sent): Parts<Sent> =>
  (sent && typeof sent === 'object'
    ? Object.fromEntries(Object.entries(sent).map(([name, part]) => [name, escaped(part)]))
    : escaped(sent)) as Parts<Sent>;

/** Returns the rows of a reply, which are the payload itself or the content of a page. An empty reply or page has none. */
function rowsOf(payload: unknown, reply: Reply): unknown[] {
  const rows = isRecord(payload) ? payload.content : payload;
  if (rows !== undefined && rows !== null && !Array.isArray(rows)) throw new RequestError(unreadable(), reply);
  return rows ?? [];
}

/**
 * Makes the calls of one back-office service, a line each. Their types say what is answered and what is sent:
 *
 *     const center = backOffice('/vireon-center/v2', 'content');
 *     export const getUnits = center.getList<Unit>('/basic/itemUnit/find');
 *     export const findTransfers = center.postList<TransferOrder, TransferFilters>('/chain/transferOutOrder/find');
 *     export const readTransfer = center.get<TransferOrder, string>((orderFid) => `/chain/transferOutOrder/read/${orderFid}`);
 *     export const saveTransfer = center.post<SavedOrder, OrderForm>('/chain/transferOutOrder/saveOrUpdate');
 */
export function backOffice(prefix: string, usualPayload: Payload) {
  function declare<Answer, Sent>(
    method: Method,
    path: Path<Sent>,
    options: CallOptions<Sent, never, Answer>,
    payloadOf: (found: unknown, reply: Reply) => unknown,
  ): Call<Sent, Answer> {
    const {
      payload = usualPayload,
      right,
      write,
      query,
      defaults,
      read,
      keepsNulls,
      headers,
      anonymous,
      form,
      timeout,
      progress,
    } = options;
    const call = async (sent: Sent): Promise<Answer> => {
      const wanted = typeof right === 'function' ? right(sent) : right;
      if (wanted !== undefined && !may(wanted)) throw refused();
      const inPath = typeof path === 'function';
      const url = prefix + (inPath ? path(partsOf(sent)) : path);
      const wire = write ? write(sent) : inPath ? undefined : (sent as object | undefined);
      const extra = {
        ...(typeof headers === 'function' ? headers(sent) : headers),
        ...(anonymous && { Authorization: '' }),
        ...(form && FORM),
      };
      const sending = { params: query?.(sent), headers: extra, timeout, onProgress: progress?.(sent) };
      const reply =
        method === 'get'
          ? await request.get(url, { ...sending, params: wire as object })
          : method === 'delete'
            ? await request.delete(url, { ...sending, data: wire })
            : await request[method](url, wire, sending);
      const held = payloadOf(payload === 'envelope' ? reply.data : reply.data[payload], reply);
      const found = (keepsNulls ? held : withoutNulls(held)) ?? undefined;
      const completed = (answer: unknown) =>
        (defaults && answer ? withDefaults(answer, Array.isArray(answer) ? [defaults] : defaults) : answer) as Answer;
      if (!read) return completed(found);
      try {
        return completed(read(found as never, sent));
      } catch (error) {
        if (!(error instanceof TypeError)) throw error;
        processError(error, 'unreadable reply', { url });
        throw new RequestError(unreadable(), reply);
      }
    };
    return call as Call<Sent, Answer>;
  }

  const one =
    (method: Method) =>
    <Answer, Sent = undefined>(
      path: NoNull<Answer, NoList<Answer, Declared<Answer, Sent, Path<Sent>>>>,
      options: CallOptions<Sent, never, Answer> = {},
    ) =>
      declare<Answer, Sent>(method, path as Path<Sent>, options, (found) => found);
  const list =
    (method: Method) =>
    <Row, Sent = undefined>(path: Declared<Row, Sent, Path<Sent>>, options: CallOptions<Sent, never[], Row[]> = {}) =>
      declare<Row[], Sent>(method, path as Path<Sent>, options as CallOptions<Sent, never, Row[]>, rowsOf);

  return {
    get: one('get'),
    post: one('post'),
    patch: one('patch'),
    delete: one('delete'),
    getList: list('get'),
    postList: list('post'),
  };
}
