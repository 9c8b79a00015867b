import { useStorehouses } from '#/documents/useStorehouses';
import { useSession } from '#/services/session/session';
import { getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';

type Storehouse = Awaited<ReturnType<typeof getDealerStorehouses>>[number];

const source = {
  name: 'storehouses for wholesale',
  read: (branchNum: number) => getDealerStorehouses(branchNum, { orderUserCheck: true }),
  isUsual: ({ storehouseWholesaleTag }: Storehouse) => !!storehouseWholesaleTag,
};

/** The storehouses of a branch that wholesale uses. It begins with the one given, or else the one the user prefers. */
export function useWholesaleStorehouses(branchNum: number | undefined, first?: number) {
  const preferred = useSession(({ preferences }) => preferences.storehouse.wholesale);
  return useStorehouses<Storehouse>(branchNum, first ?? preferred, undefined, source);
}
