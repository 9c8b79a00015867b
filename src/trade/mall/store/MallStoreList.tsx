import type { DocumentQuery } from '#/documents/DocumentList';
import { StoreList, type StoreListProps } from '#/trade/mall/store/StoreList';
import { type ZorvaneBranch, zorvaneBranchV2Page } from '#/trade/mall/store/zorvaneBranchService';

const find = async ({ keywords, page, limit }: DocumentQuery) => {
  const { result } = await zorvaneBranchV2Page({ page_number: page, page_size: limit, name: keywords });
  return { stores: result?.content ?? [], isOnly: result?.total_elements === 1 };
};

/** The stores of the mall. */
export const MallStoreList = (props: StoreListProps<ZorvaneBranch>) => (
  <StoreList {...props} find={find} titleOf={({ name, show_name }) => (show_name ? `${name}(${show_name})` : name)} />
);
