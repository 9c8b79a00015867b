import { $t } from '#/services/text/intl';

// Product lines of the back office (`branchProduct` of the user)

/** The product line for supermarkets, whose goods can be graded. */
export const LICENSE_SUPERMARKET = 'Tamblo商超管理系统(V2020)';
export const LICENSE_COOKED_FOOD = 'Tamblo熟食管理系统';
export const LICENSE_RETAIL = 'Varnel零售商业管理系统(V3.0)';
/** Fruit and vegetables; reports treat it like the supermarket line. */
export const LICENSE_GUOSHU = 'Varnel蔬果（熟食）食品专卖店管理系统(V2015)';

/** The branch number of every account set's head office. */
export const HEAD_OFFICE = 99;

// Kinds of user (`userType`)

/** The own login of a wholesale client. */
export const WHOLESALE_USER = 'WHOLESALEUSER';
export const SUPPLIER_USER = 'SUPPLIER_USER';

// Events within the app

/** An input is about to open the keyboard: footers make room. */
export const KEYBOARD_WILL_SHOW = 'KEYBOARD_WILL_SHOW';
/** A message came or was sent: unread count and message list load again. */
export const MESSAGES_UPDATED = 'MESSAGES_UPDATED';

// Keys of the device's storage

/** Reserved. @public */
export const POSTER = 'POSTER_STORAGE';
/** The keys of the sign-in in the first store format. They are read once more and then removed. */
export const TOKEN = 'token';
export const USER_ID = 'USER_ID';
/** The hot-update deployment key of the current account set. */
export const STORE_UPDATE_KEY = 'STORE_UPDATE_KEY';
/** The last `UserEnv`, for a start without the service desk. */
export const STORE_USER_ENV = 'STORE_USER_ENV';
export const STORE_UNIQUE_ID = 'STORE_UNIQUE_ID';
/** The last signed-in user and branch. */
export const STORE_USERINFO = 'STORE_USERINFO';
export const STOCK_TAKING_DRAFTS = 'stockTakingDrafts';
/** Reserved. @public */
export const STORE_LOCALE = 'STORE_LOCALE';

// App types, which a company buys

/** The store-operations back office. */
export const APP_TYPE_VIO = 'VIO';
/** The online mall. */
export const APP_TYPE_ZOR2 = 'ZOR2';
/** Orders from outside selling platforms. */
export const APP_TYPE_OMS = 'OMS';
/** The catering line. */
export const APP_TYPE_KESTO = 'KESTO';
/** Fund accounts and settlements. */
export const APP_TYPE_FUND = 'FUND';
/** The payment service. */
export const APP_TYPE_TRELIX = 'TRELIX';
/** Promotions and prices at the tills; the default type in tests of rights. */
export const APP_TYPE_RETAIL = 'RETAIL';
export const APP_TYPE_SMS = 'SMS';
/** Goods master data of the settings centre. */
export const APP_TYPE_BASE = 'BASE';
/** Member analysis. */
export const APP_TYPE_CRM2 = 'CRM2';
/** Companies, branches and users. */
export const APP_TYPE_USER = 'USER';
export const APP_TYPE_REPORT = 'REPORT';
/** Rights with an older and a newer form; `new_interface_flag` of the company chooses. */
export const APP_TYPE_RETAIL_MIX = 'RETAIL_MIX';
/** Reports that move to `REPORT` with the new interface. */
export const ZOR2_TO_REPORT_MIX = 'ZOR2_TO_REPORT_MIX';
export const CRM2_TO_REPORT_MIX = 'CRM2_TO_REPORT_MIX';

// Messages of an external web page to the screen that opened it

/** The message of a mini program when the user continues. @public */
export const MINI_ACTION_CONTINUE = 'ACTION_CONTINUE';
export const MINI_ACTION_CANCEL = 'ACTION_CANCEL';

// The online mall

/** Loads all branches of a mall in one page. */
export const ZORVANE2_BRANCH_PAGE_SIZE = 5000;

const ZORVANE2_PAY_TYPE_VALUE = [
  'WEAPP',
  'ALIPAY',
  'CARD',
  'POINT',
  'GIFT_CARD',
  'FACE_TO_FACE_PAY',
  'PRESENT_MONEY',
] as const;
export type MallPayType = (typeof ZORVANE2_PAY_TYPE_VALUE)[number];

export const ZORVANE2_PAY_TYPE_TO_NAME = (): Record<MallPayType, string> => ({
  WEAPP: $t({ defaultMessage: '微信支付' }),
  ALIPAY: $t({ defaultMessage: '支付宝' }),
  CARD: $t({ defaultMessage: '储值卡' }),
  POINT: $t({ defaultMessage: '积分消费' }),
  GIFT_CARD: $t({ defaultMessage: '礼品卡' }),
  FACE_TO_FACE_PAY: $t({ defaultMessage: '当面付' }),
  PRESENT_MONEY: $t({ defaultMessage: '赠金' }),
});

/** The payment types in the mall's filters. Paying face to face is added if the mall allows it. */
export const ZORVANE2_PAY_TYPE = (): { value: MallPayType; label: string }[] => {
  const names = ZORVANE2_PAY_TYPE_TO_NAME();
  return ZORVANE2_PAY_TYPE_VALUE.slice(0, 5).map((value) => ({ value, label: names[value] }));
};

/** Each language by its own name; the first is the default. */
export const LOCALES = [
  // biome-ignore-start lint/plugin: so they aren't translated.
  { label: '简体中文', value: 'zh-CN' },
  { label: '繁體中文', value: 'zh-HK' },
  // biome-ignore-end lint/plugin: so they aren't translated.
  { label: 'English', value: 'en' },
  { label: 'Tiếng Việt', value: 'vi' },
] as const;

/** A right that no user has: a price that requires it is always hidden. */
export const NO_PRICE_AUTH = '_直销--无权限';
