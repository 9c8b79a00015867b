import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { getStorehouses, type StorehouseRecord } from '#/services/commonService/branches';

interface Storehouses {
  /** Of which branch they are. */
  branchNum: number;
  list: StorehouseRecord[];
  chosen?: StorehouseRecord;
}

/**
 * The storehouses that the user may use at a branch, and the one chosen: the preferred one where the branch has it, or
 * else the first. Those of another branch are never offered.
 */
export function useStorehouses(branchNum: number | undefined, preferred = 0) {
  const [found, setFound] = useState<Storehouses>();
  const current = found?.branchNum === branchNum ? found : undefined;

  useAsyncEffect(
    async (token) => {
      if (!branchNum) return;
      const list = await getStorehouses(branchNum, { orderUserCheck: true });
      if (token.cancelled) return;
      setFound({
        branchNum,
        list,
        chosen: list.find(({ storehouseNum }) => storehouseNum === preferred) ?? list[0],
      });
    },
    [branchNum],
  );

  return {
    options: (current?.list ?? []).map(({ storehouseNum, storehouseName }) => ({
      value: storehouseNum,
      label: storehouseName,
    })),
    chosen: current?.chosen,
    choose: (storehouseNum: number) =>
      current && setFound({ ...current, chosen: current.list.find((each) => each.storehouseNum === storehouseNum) }),
  };
}
