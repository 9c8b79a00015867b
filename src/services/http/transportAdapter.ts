import { withHeaders } from '#/services/http/outbound';
import { sendSigned, serverNow } from '#/services/http/serverClock';
import { nonce, signature } from '#/services/http/signature';
import type { WireReply, WireRequest } from '#/services/http/wire';
import { getEnv } from '#/services/platform/appEnvironment';
import { REQUEST_SIGNER_KEY, TEST_REQUEST_SIGNER_KEY } from '#/services/platform/buildConfig';

type RequestSigner = (request: WireRequest) => Record<string, string>;

const signWith =
  (key: string): RequestSigner =>
  () => {
    const timestamp = String(serverNow());
    const once = nonce();
    return { 'x-sign-timestamp': timestamp, 'x-sign-nonce': once, 'x-sign': signature(timestamp, once, key) };
  };

const requestSigner = signWith(REQUEST_SIGNER_KEY);
const testRequestSigner = signWith(TEST_REQUEST_SIGNER_KEY);

/** Escapes an address, but not the parts that the caller has already escaped. */
const escaped = (address: string): string => encodeURI(address).replace(/%25([0-9a-f]{2})/gi, '%$1');

/** Escapes the address, signs the request and sends it. The query is escaped already. */
export function transportAdapter({ query, ...request }: WireRequest & { query?: string }): Promise<WireReply> {
  const url = escaped(request.url) + (query ? `${request.url.includes('?') ? '&' : '?'}${query}` : '');
  const ready = { ...request, url };
  const signer = getEnv().isDev ? testRequestSigner : requestSigner;
  return sendSigned(() => ({ ...ready, headers: withHeaders(ready.headers, signer(ready)) }));
}
