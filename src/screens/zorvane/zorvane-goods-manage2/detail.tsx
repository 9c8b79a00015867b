import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { MallProductEditor } from '#/trade/mall/goods/MallProductEditor';
import { newVariant, openProduct } from '#/trade/mall/goods/productDraft';
import { libraryProduct } from '#/trade/mall/goods/productKind';
import {
  type CatalogueMode,
  EDIT_GOODS,
  getCatalogueMode,
  getProductDetails,
  readMaxCode,
} from '#/trade/mall/goods/zorvaneProductService';

export interface Params extends Partial<CatalogueMode> {
  item: { id: number };
  /** Opens the settings that synchronise the stock with the tills. */
  sync?: () => void;
  /** Opens the total stock. */
  enable?: () => void;
}

async function loadProduct(id: number, { oldProduct, newProduct1 = false }: Partial<CatalogueMode>) {
  const mode = oldProduct === undefined ? await getCatalogueMode() : { oldProduct, newProduct1 };
  const [stored, templates, maxCode] = await Promise.all([
    getProductDetails(id),
    getExpressTemplate(),
    mode.newProduct1 ? readMaxCode() : undefined,
  ]);
  return { mode, maxCode, templates, opened: openProduct(stored, templates) };
}

/** Edits a product of the mall's library. */
function LibraryProduct({ navigation, route }: ScreenProps<Params>) {
  const { item, oldProduct, newProduct1, sync, enable } = route.params;
  const found = useLoad(() => loadProduct(item.id, { oldProduct, newProduct1 }), [item.id, oldProduct, newProduct1]);
  const actions = [
    ...(sync ? [{ title: $t({ defaultMessage: '库存同步设置' }), onPress: sync }] : []),
    ...(enable ? [{ title: $t({ defaultMessage: '总库存设置' }), onPress: enable }] : []),
  ];
  useHeaderActions(navigation, actions, { collapsed: actions.length > 1 });
  return (
    <Loaded from={found}>
      {({ mode, maxCode, ...loaded }) => (
        <MallProductEditor
          {...loaded}
          kind={libraryProduct(mode)}
          mode={mode}
          addVariants={
            mode.oldProduct
              ? {
                  text: $t({ defaultMessage: '添加规格' }),
                  add: async ({ variants }) => [...variants, newVariant(variants, maxCode)],
                }
              : undefined
          }
          mayEdit={may(EDIT_GOODS)}
          list="zorvane/zorvane-goods-manage2/goods"
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/detail',
  component: LibraryProduct,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
