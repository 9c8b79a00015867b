import { Dimensions } from 'react-native';
import { encodeForm } from '#/services/http/formEncoding';
import { send } from '#/services/http/wire';
import { appManifest, MATOMO_SITE_ID, MATOMO_TRACK_URL, PAGE_ADDRESS_PREFIX } from '#/services/platform/buildConfig';
import { userAgent } from '#/services/platform/device';
import { getSession } from '#/services/session/session';

/** The user and the device, in the names of the Matomo tracking protocol. */
interface Visitor {
  uid: string;
  ua: string;
  /** Size of the window, such as "390x844". */
  res: string;
  /** The company. */
  dimension1: string | number;
  /** The build number. */
  dimension2: string;
  url: string;
}

function defaultUserInfo(): Visitor {
  const { company, id } = getSession().unionUser;
  const { width, height } = Dimensions.get('window');
  return {
    uid: `${company.id}-${id}`,
    ua: userAgent(),
    res: `${width}x${height}`,
    dimension1: company.id,
    dimension2: appManifest.dist,
    url: PAGE_ADDRESS_PREFIX,
  };
}

const HEADERS = {
  Accept: 'application/json',
  'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8',
};

/** Sends in the background, and ignores failures. */
async function track(fields: () => object): Promise<unknown> {
  if (!MATOMO_SITE_ID || !MATOMO_TRACK_URL) return undefined;
  try {
    const record = { idsite: MATOMO_SITE_ID, rec: 1, apiv: 1, send_image: 0, ...fields() };
    const body = encodeForm(record, 'repeated');
    const { status } = await send({ method: 'POST', url: MATOMO_TRACK_URL, headers: HEADERS, body });
    if (status < 200 || status > 299) throw new Error(`status ${status}`);
    return undefined;
  } catch (error) {
    console.warn('usage tracking', error);
    return error;
  }
}

export const trackScreenView = ({ name, userInfo }: { name: string; userInfo?: Partial<Visitor> }): Promise<unknown> =>
  track(() => ({ action_name: name, ...defaultUserInfo(), ...userInfo }));

interface TrackedEvent {
  category: string;
  action: string;
  name: string;
  userInfo?: Partial<Visitor>;
}

export const trackEvent = ({ category, action, name, userInfo }: TrackedEvent): Promise<unknown> =>
  track(() => ({ e_c: category, e_a: action, e_n: name, ...(userInfo ?? defaultUserInfo()) }));
