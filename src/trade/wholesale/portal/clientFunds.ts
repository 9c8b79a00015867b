import { getBalance, type ReceiptOrderBalance } from '#/services/fund/fundPaymentService';
import { isUnanswered } from '#/services/http/reply';
import { APP_TYPE_FUND } from '#/services/platform/appConstants';
import { fundRight, may } from '#/services/rights/may';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser, type UnionUser } from '#/services/session/unionUser';
import { enterGroup } from '#/services/user/userCenterService';

/** Whether the client may see the balance of its fund accounts. */
export const mayUseFunds = ({ app_types, authorities }: Pick<UnionUser, 'app_types' | 'authorities'>): boolean =>
  app_types.includes(APP_TYPE_FUND) && (!authorities || may(fundRight('资金账户')));

/** Switches the user to the client's organisation. Returns undefined if the client has none. */
async function enterOrganisation() {
  const { user, unionUser } = getSession();
  const { partner_id } = unionUser;
  const group = await enterGroup(user, { partner_id });
  // The user may have switched to another client meanwhile.
  if (!group || getSession().unionUser.partner_id !== partner_id) return undefined;
  dispatch(setUnionUser({ ...getSession().unionUser, group: { ...unionUser.group, ...group } }));
  return group;
}

/** Returns the balance of the client's fund accounts, or undefined if the client has no organisation for them. */
export async function readClientFunds(): Promise<ReceiptOrderBalance | undefined> {
  const { unionUser } = getSession();
  if (!mayUseFunds(unionUser)) return undefined;
  const group = await enterOrganisation().catch((error) => {
    if (isUnanswered(error)) throw error;
    console.warn(error);
  });
  return group
    ? getBalance({ business_types: ['储值卡', '商品', '费用', '业务费用'], dst_unit_id: group.unit_id })
    : undefined;
}
