import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { readStorehouses, type StorehouseRecord } from '#/services/branch/branches';

/** How a trade reads its storehouses. */
interface Source<Storehouse> {
  name: string;
  read: (branchNum: number) => Promise<Storehouse[]>;
  /** The default where the user prefers none. */
  isUsual?: (storehouse: Storehouse) => boolean;
}
const usualStorehouses: Source<StorehouseRecord> = {
  name: 'storehouses for orders',
  read: (branchNum) => readStorehouses(branchNum, { orderUserCheck: true }),
};

/**
 * The storehouses that the user may use at a branch, and the one chosen: the preferred one where the branch has it, or
 * else the usual one, or the first. Those of another branch are never offered, nor those that don't serve the purpose.
 */
export function useStorehouses<Storehouse extends StorehouseRecord = StorehouseRecord>(
  branchNum: number | undefined,
  preferred = 0,
  serves: (storehouse: Storehouse) => boolean = () => true,
  source = usualStorehouses as unknown as Source<Storehouse>,
) {
  const read = async () => (branchNum ? source.read(branchNum) : []);
  const {
    data = [],
    error,
    isLoading,
    reload,
  } = useLoad(read, [branchNum, source], { memory: source.name, onError: tellFailure });
  const list = data.filter(serves);
  const [choice, setChoice] = useState<{ branchNum?: number; storehouseNum: number }>();
  const find = (wanted: number) => list.find(({ storehouseNum }) => storehouseNum === wanted);
  const own = choice?.branchNum === branchNum ? find(choice?.storehouseNum ?? 0) : undefined;
  const chosen = own ?? find(preferred) ?? list.find((each) => source.isUsual?.(each)) ?? list[0];

  return {
    chosen,
    /** For `SelectStorehouses`, which draws them. */
    picker: {
      data: list.map(({ storehouseNum, storehouseName }) => ({ value: storehouseNum, label: storehouseName })),
      value: chosen?.storehouseNum,
      onChange: (storehouseNum: number) => setChoice({ branchNum, storehouseNum }),
      readAgain: error === undefined ? undefined : reload,
      isLoading,
    },
  };
}
