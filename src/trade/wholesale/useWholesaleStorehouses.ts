import { useStorehouses } from '#/documents/useStorehouses';
import { useSession } from '#/services/session/session';
import { getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';

type Storehouse = Awaited<ReturnType<typeof getDealerStorehouses>>[number];

const source = {
  name: 'storehouses for wholesale',
  read: (branchNum: number) => getDealerStorehouses(branchNum, { orderUserCheck: true }),
  isUsual: ({ storehouseWholesaleTag }: Storehouse) => !!storehouseWholesaleTag,
};

/**
 * Returns the wholesale storehouses of a branch. The first choice is the given one, or else the user's preferred one.
 */
export function useWholesaleStorehouses(branchNum: number | undefined, first?: number) {
  const preferred = useSession(({ preferences }) => preferences.storehouse.wholesale);
  return useStorehouses<Storehouse>(branchNum, first ?? preferred, undefined, source);
}
