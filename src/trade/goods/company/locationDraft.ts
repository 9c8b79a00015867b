import type { SessionState } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { CompanyProductRow, WarehouseLocation } from '#/trade/goods/company/newGoodsInfoService';

/** A storage location in its editor. */
export type LocationDraft = Partial<WarehouseLocation>;

/** Returns the key of a location. A spec has one location in each branch. */
export const locationKey = ({ item_num, spec_num, branch_id }: LocationDraft): string =>
  [item_num, spec_num, branch_id].join('_');

/** Returns a new location for the branch chosen in the preferences, or for the user's own. */
export function newLocation({ preferences, unionUser }: Pick<SessionState, 'preferences' | 'unionUser'>) {
  const { branch } = preferences;
  const branch_dto: WarehouseLocation['branch_dto'] = branch
    ? {
        id: branch.branchUserCenterId ?? 0,
        system_id: branch.branchNum,
        name: branch.branchName,
        code: branch.branchCode,
      }
    : unionUser.branch;
  return { branch_id: branch_dto.id, branch_dto };
}

/** Returns a location with the goods and their main spec. */
export function locationWithGoods(goods: CompanyProductRow): LocationDraft {
  const item_spec = goods.item_specs?.find(({ main_spec_flag }) => main_spec_flag);
  return { item: goods, item_num: goods.item_num, item_spec, spec_num: item_spec?.spec_num };
}

export function locationProblem({ item_num, spec_num, branch_id, store_location }: LocationDraft): string | undefined {
  if (!item_num) return $t({ defaultMessage: '请选择商品' });
  if (!spec_num) return $t({ defaultMessage: '请选择商品规格' });
  if (!branch_id) return $t({ defaultMessage: '请选择门店' });
  return store_location?.trim() ? undefined : $t({ defaultMessage: '请输入库位信息' });
}
