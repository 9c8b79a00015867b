import { isRecord } from '#/services/http/outbound';

/** The wholesale service uses snake_case, the app camelCase. These keys don't follow the rule. */
const snakeKeyExceptions: Record<string, string> = {
  companyRoleDTOList: 'company_role_dtolist',
  orderDetailCheckDTOS: 'order_detail_check_dtos',
};
const camelKeyExceptions: Record<string, string> = {
  pos_image_dtos: 'posImageDTOS',
  item_policy_promotion_price_dto: 'itemPolicyPromotionPriceDTO',
};

type Rename = (key: string) => string;

const snakeKey: Rename = (key) => key.replace(/(?!^)[A-Z]/g, '_$&').toLowerCase();

const isNumber = (key: string) => key.trim() !== '' && !Number.isNaN(Number(key));
const camelKey: Rename = (key) => {
  if (isNumber(key)) return key;
  const joined = key.replace(/[_\-\s]+(.)?/g, (_, next: string | undefined) => next?.toUpperCase() ?? '');
  return joined.charAt(0).toLowerCase() + joined.slice(1);
};

/** Renames every key at every depth. Long replies repeat their keys, so each is converted once. */
function renameKeys(value: unknown, rename: Rename, exceptions: Record<string, string> = {}): unknown {
  const known = new Map(Object.entries(exceptions));
  const nameOf = (key: string) => {
    const name = known.get(key) ?? rename(key);
    known.set(key, name);
    return name;
  };
  const convert = (inner: unknown): unknown => {
    if (Array.isArray(inner)) return inner.map(convert);
    if (!isRecord(inner)) return inner;
    return Object.fromEntries(Object.entries(inner).map(([key, held]) => [nameOf(key), convert(held)]));
  };
  return convert(value);
}

export const toWholesaleBody = <Body>(body: Body) => renameKeys(body, snakeKey, snakeKeyExceptions) as Body;
export const toWholesaleQuery = (params: object) => renameKeys(params, snakeKey) as object;
export const fromWholesale = (reply: unknown) => renameKeys(reply, camelKey, camelKeyExceptions);
