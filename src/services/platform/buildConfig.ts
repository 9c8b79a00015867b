import { expo } from '#/../app.json';

/**
 * Settings of a build. Each value comes from an environment variable with the same name after EXPO_PUBLIC_. The
 * variable has to be written out in full, as the compiler replaces it by its value. The defaults belong to the stand-in
 * back office that serves the app from its own address.
 */
const setting = (value: string | undefined, usual: string): string => value ?? usual;

/** The service desks, "address,region code,region name" joined by "|". An empty address is the app's own. */
export const DESK_BASE_URL = setting(process.env.EXPO_PUBLIC_DESK_BASE_URL, ',CN,中国|,SG,新加坡');
/** A phone has no address of its own, so the stand-in is reached at the first service desk. */
const site = process.env.EXPO_OS === 'web' ? '' : DESK_BASE_URL.split(/[,|]/, 1)[0]!;
const ofSite = (value: string | undefined, path: string): string => setting(value, `${site}${path}`);

/** The app's own account at the service desk, and the key that signs its requests there. */
export const deskCallerCode = setting(process.env.EXPO_PUBLIC_DESK_CALLER_CODE, '10000');
export const requestSecret = setting(
  process.env.EXPO_PUBLIC_DESK_REQUEST_SECRET,
  '4e-91-c0-3a-77-d2-0b-e8-56-1f-a9-64',
);

/** The gateway for requests before the account set's configuration is known. */
export const PRAVEL_GATEWAY = ofSite(process.env.EXPO_PUBLIC_PRAVEL_GATEWAY, '');
export const SERVICE_HOST = ofSite(process.env.EXPO_PUBLIC_SERVICE_HOST, '/vireon-center/v2');
export const USER_CENTER_HOST = ofSite(process.env.EXPO_PUBLIC_USER_CENTER_HOST, '/user-center-v2');
export const TRELIX_HOST = ofSite(process.env.EXPO_PUBLIC_TRELIX_HOST, '/trelix');

/** Client id and secret at the user centre, "id:secret" in Base64. */
export const BASIC_TOKEN = setting(
  process.env.EXPO_PUBLIC_BASIC_TOKEN,
  'dGFtYmxvLXJldGFpbC1hcHA6YzdkMWYwYTQyYjllNGQzNWE4NmUxM2Y3OTA1YmQyYzhlNDY3MWYzYTBiNWQ5ZjJl',
);
/** Signs requests to the back office. Development environments have a key of their own. */
export const REQUEST_SIGNER_KEY = setting(process.env.EXPO_PUBLIC_REQUEST_SIGNER_KEY, 'stand-in-signer');
export const TEST_REQUEST_SIGNER_KEY = setting(process.env.EXPO_PUBLIC_TEST_REQUEST_SIGNER_KEY, 'stand-in-test-signer');
/** "yes" marks a development environment. */
export const IS_DEV = setting(process.env.EXPO_PUBLIC_IS_DEV, 'no');

/** Keys of the hot-update service. Without one the installed app never changes. */
export const DEPLOYMENT_IOS = setting(process.env.EXPO_PUBLIC_DEPLOYMENT_IOS, '');
export const DEPLOYMENT_ANDROID = setting(process.env.EXPO_PUBLIC_DEPLOYMENT_ANDROID, '');
/** Addresses of a newer package: a page for all systems, the package itself, the App Store. */
export const ANDROID_DOWNLOAD_URL = setting(process.env.EXPO_PUBLIC_ANDROID_DOWNLOAD_URL, '');
export const ANDROID_PACKAGE_URL = setting(process.env.EXPO_PUBLIC_ANDROID_PACKAGE_URL, '');
export const APP_STORE_URL = setting(process.env.EXPO_PUBLIC_APP_STORE_URL, '');
/** Addresses of the app for suppliers: a page for Android, and the App Store. */
export const SUPPLIER_APP_DOWNLOAD_URL = setting(process.env.EXPO_PUBLIC_SUPPLIER_APP_DOWNLOAD_URL, '');
export const SUPPLIER_APP_STORE_URL = setting(process.env.EXPO_PUBLIC_SUPPLIER_APP_STORE_URL, '');
/** The address of a speech engine for phones without one; empty offers none. */
export const SPEECH_ENGINE_URL = setting(process.env.EXPO_PUBLIC_SPEECH_ENGINE_URL, '');

/** The list of external apps. */
export const EXT_APP_JSON = ofSite(process.env.EXPO_PUBLIC_EXT_APP_JSON, '/out/ext-apps.json');

/** The chat with the support staff: its host, and the app's account there. */
export const CHAT_HOST = setting(process.env.EXPO_PUBLIC_CHAT_HOST, '');
export const CHAT_SYSTEM_NUMBER = setting(process.env.EXPO_PUBLIC_CHAT_SYSTEM_NUMBER, '10001');

/** The host of the pages that play recordings of the cameras above the tills. */
export const REPLAY_HOST = setting(process.env.EXPO_PUBLIC_REPLAY_HOST, '');

/** The link that opens the bank's app on a phone. */
export const ABC_BANK_APP_URL = setting(process.env.EXPO_PUBLIC_ABC_BANK_APP_URL, 'bankabc://pay');

/** The payment service's page about a fund account, in use and for tests; an empty address hides the link. */
export const FUND_DETAIL_PAGE = setting(process.env.EXPO_PUBLIC_FUND_DETAIL_PAGE, '');
export const TEST_FUND_DETAIL_PAGE = setting(process.env.EXPO_PUBLIC_TEST_FUND_DETAIL_PAGE, '');
/** Account sets with a page of their own, "book code,page,payment service" joined by "|". */
export const OWN_FUND_DETAIL_PAGES = setting(process.env.EXPO_PUBLIC_OWN_FUND_DETAIL_PAGES, '');
/** Signs links to these pages, which check it. */
export const fundDetailLinkLabel = setting(process.env.EXPO_PUBLIC_FUND_DETAIL_LINK_LABEL, 'standinfunddetail');
export const fundDetailLinkKey = setting(process.env.EXPO_PUBLIC_FUND_DETAIL_LINK_KEY, 'stand-in-link-key');
/** The page that explains how an account is recharged from a bank card. */
export const CARD_RECHARGE_GUIDE_URL = setting(process.env.EXPO_PUBLIC_CARD_RECHARGE_GUIDE_URL, '');
/** Companies that see the balance after each flow of an account, ids joined by ",". */
export const flowBalanceAppIds = setting(process.env.EXPO_PUBLIC_FLOW_BALANCE_APP_IDS, '').split(',').filter(Boolean);

/** The app's account at the push service, for iOS; Android keeps it in the native project. */
export const PUSH_APP_KEY = setting(process.env.EXPO_PUBLIC_PUSH_APP_KEY, '');
export const PUSH_APP_SECRET = setting(process.env.EXPO_PUBLIC_PUSH_APP_SECRET, '');

/** Usage tracking; it is off without a site id or an address. */
export const MATOMO_SITE_ID = setting(process.env.EXPO_PUBLIC_MATOMO_SITE_ID, '6');
export const MATOMO_TRACK_URL = setting(process.env.EXPO_PUBLIC_MATOMO_TRACK_URL, '');
/** The beginning of the addresses in usage tracking; the route's name follows. */
export const PAGE_ADDRESS_PREFIX = setting(process.env.EXPO_PUBLIC_PAGE_ADDRESS_PREFIX, `${expo.scheme}://`);

/** The app's key at Tencent Maps, which shows the place of a branch. */
export const TENCENT_MAP_KEY = setting(process.env.EXPO_PUBLIC_TENCENT_MAP_KEY, '');
/** The app's key and security code for AMap's maps in pages; without a key there is no map. */
export const AMAP_KEY = setting(process.env.EXPO_PUBLIC_AMAP_KEY, 'stand-in');
export const AMAP_SECURITY_CODE = setting(process.env.EXPO_PUBLIC_AMAP_SECURITY_CODE, '');
/** The address of the script for these maps: "https://webapi.amap.com/maps". */
export const AMAP_SCRIPT = ofSite(process.env.EXPO_PUBLIC_AMAP_SCRIPT, '/out/map/maps.js');
/**
 * AMap's services that find places, "https://restapi.amap.com", and the app's key there. Without a key no places are
 * found.
 */
export const AMAP_SERVICES = ofSite(process.env.EXPO_PUBLIC_AMAP_SERVICES, '/out/map');
export const AMAP_SERVICE_KEY = setting(process.env.EXPO_PUBLIC_AMAP_SERVICE_KEY, 'stand-in');

/** The address for crash reports, "https://public-key@host/project"; empty sends none. */
export const CRASH_REPORT_DSN = setting(process.env.EXPO_PUBLIC_CRASH_REPORT_DSN, '');

/** The app's name in the stores of phone makers. */
export const applicationId = expo.android.package;

export const appManifest = {
  name: expo.name,
  version: expo.version,
  /** The build number. */
  dist: String(expo.android.versionCode),
};
