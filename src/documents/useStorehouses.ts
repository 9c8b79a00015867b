import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { readStorehouses, type StorehouseRecord } from '#/services/commonService/branches';

/**
 * The storehouses that the user may use at a branch, and the one chosen: the preferred one where the branch has it, or
 * else the first. Those of another branch are never offered, nor those that don't serve the purpose.
 */
export function useStorehouses(
  branchNum: number | undefined,
  preferred = 0,
  serves: (storehouse: StorehouseRecord) => boolean = () => true,
) {
  const { data = [] } = useLoad(
    async () => (branchNum ? readStorehouses(branchNum, { orderUserCheck: true }) : []),
    [branchNum],
    { memory: 'storehouses for orders' },
  );
  const list = data.filter(serves);
  const [choice, setChoice] = useState<{ branchNum?: number; storehouseNum: number }>();
  const find = (wanted: number) => list.find(({ storehouseNum }) => storehouseNum === wanted);
  const chosen = choice?.branchNum === branchNum ? find(choice?.storehouseNum ?? 0) : undefined;

  return {
    options: list.map(({ storehouseNum, storehouseName }) => ({ value: storehouseNum, label: storehouseName })),
    chosen: chosen ?? find(preferred) ?? list[0],
    choose: (storehouseNum: number) => setChoice({ branchNum, storehouseNum }),
  };
}
