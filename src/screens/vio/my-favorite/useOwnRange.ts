import { useRef } from 'react';
import { getManagementTemplates } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';

const findRange = async (): Promise<string> => {
  const templates = await getManagementTemplates({ branchNums: String(getSession().user.branchNum) });
  return templates.map(({ managementTemplateNum }) => managementTemplateNum).join(',');
};

/**
 * Returns the range of the user's branch for its goods lookups. It is read once; after a failure all goods are found.
 */
export function useOwnRange() {
  const range = useRef<Promise<string>>(undefined);
  return async () => {
    range.current ??= findRange().catch(() => '');
    return { branchNum: getSession().user.branchNum, managementTemplateNums: await range.current };
  };
}
