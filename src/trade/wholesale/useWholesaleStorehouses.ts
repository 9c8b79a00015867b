import { useStorehouses } from '#/documents/useStorehouses';
import { useSession } from '#/services/session/session';
import { getDealerStorehouses } from '#/trade/dealer/dealerService';

type Storehouse = Awaited<ReturnType<typeof getDealerStorehouses>>[number];

const source = {
  name: 'storehouses for wholesale',
  read: (branchNum: number) => getDealerStorehouses(branchNum, { orderUserCheck: true }),
  isUsual: ({ storehouseWholesaleTag }: Storehouse) => !!storehouseWholesaleTag,
};

/** The storehouses that staff sell from. Users who don't work at the chosen branch are offered none. */
export function useWholesaleStorehouses() {
  const { branchNum, branchs } = useSession(({ user }) => user);
  const preferred = useSession(({ preferences }) => preferences.storehouse.wholesale);
  const isOwn = branchs.some((branch) => branch.branchNum === branchNum);
  return useStorehouses<Storehouse>(isOwn ? branchNum : undefined, preferred, undefined, source);
}
