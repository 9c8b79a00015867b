import { useRef } from 'react';
import { getManagementTemplates } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';

const findRange = async (): Promise<string> => {
  const templates = await getManagementTemplates({ branchNums: String(getSession().user.branchNum) });
  return templates.map(({ managementTemplateNum }) => managementTemplateNum).join(',');
};

/** What the user's branch may carry, for its goods lookups. It is read once; without it all goods are found. */
export function useOwnRange() {
  const range = useRef<Promise<string>>(undefined);
  return async () => {
    range.current ??= findRange().catch(() => '');
    return { branchNum: getSession().user.branchNum, managementTemplateNums: await range.current };
  };
}
