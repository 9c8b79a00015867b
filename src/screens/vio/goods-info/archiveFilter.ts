import type { FilterField } from '#/components/filter/filterField';
import { brandOption } from '#/components/picker/optionPickers';
import { departmentsField } from '#/documents/list/filterFields';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { isSupermarket } from '#/services/session/productLine';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import type { SpecScene } from '#/trade/goods/company/companyGoods';
import { getProductNumsBySpecScene } from '#/trade/goods/company/newGoodsInfoService';
import { sceneNames } from '#/trade/goods/company/productKinds';
import { goodsStates } from '#/trade/goods/search/goodsStates';

const METHODS = ['全部', '购销', '联营', '代销'] as const;

/** The filters of the goods archive. */
export interface ArchiveFilter {
  itemStates: Option[];
  deps: Option[];
  itemBrand?: Option;
  itemMethod: (typeof METHODS)[number];
  /** The places where a spec of the product is sold. */
  itemScopes: Option<SpecScene>[];
}

export const noFilter: ArchiveFilter = {
  itemStates: [],
  deps: [],
  itemBrand: undefined,
  itemMethod: '全部',
  itemScopes: [],
};

const scopes = (): Option<SpecScene>[] =>
  (['ONLINE', 'OFFLINE', 'WHOLESALE'] as const).map((value) => ({ value, label: sceneNames()[value] }));

/** `hasSpecs` says whether the company's goods have specs. */
export const archiveFields = (hasSpecs: boolean): FilterField<ArchiveFilter>[] => [
  { key: 'itemStates', type: 'checkbox', label: $t({ defaultMessage: '商品状态' }), group: goodsStates() },
  departmentsField(),
  { key: 'itemBrand', type: 'select', label: $t({ defaultMessage: '品牌' }), group: brandOption },
  ...(isSupermarket()
    ? []
    : [
        {
          key: 'itemMethod',
          type: 'radio',
          label: $t({ defaultMessage: '经营方式' }),
          group: wordOptions(METHODS),
        } as const,
      ]),
  ...(hasSpecs
    ? [{ key: 'itemScopes', type: 'checkbox', label: $t({ defaultMessage: '规格应用范围' }), group: scopes() } as const]
    : []),
];

/**
 * Returns the numbers of the goods with specs that are sold in the chosen places, joined by ",". Undefined without a
 * choice.
 */
export async function soldInScopes({ itemScopes }: ArchiveFilter): Promise<string | undefined> {
  if (!itemScopes.length) return undefined;
  const numbers = await getProductNumsBySpecScene({ spec_scene_enum_list: itemScopes.map(({ value }) => value) });
  return numbers.join(',');
}

/** Returns the query for the filter. Without chosen departments it uses the user's own. */
export const filterQuery = (
  { itemStates, deps, itemBrand, itemMethod }: ArchiveFilter,
  { appUserDepartment }: Pick<User, 'appUserDepartment'>,
): GoodsQuery => ({
  itemMethod: itemMethod === '全部' ? undefined : itemMethod,
  itemDepartment: deps.map(({ value }) => value).join(',') || appUserDepartment,
  itemBrand: itemBrand?.label,
  itemStates: itemStates.map(({ value }) => value),
});
