import { ScrollView } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { useRequest } from '#/components/hooks/useRequest';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { productFacts } from '#/screens/setting-center/new-goods-info/productFacts';
import { UnitTable } from '#/screens/setting-center/new-goods-info/UnitTable';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import { getCategoryList } from '#/trade/goods/company/newGoodsInfoService';
import { copyOfProduct, type OpenedProduct, readRecord } from '#/trade/goods/company/openProduct';
import { RecordActions } from '#/trade/goods/RecordActions';

export type Params = OpenedProduct;

const picturesOf = ({ material_library_relations: pictures = [] }: Params['item']) =>
  pictures.map(({ id, material_library }) => ({ id, url: material_library.url }));

/** The menu of head office. The editor replaces the detail, which would show the old record. */
function ProductActions({ navigation, item, settingParams }: Params & { navigation: ScreenNavigation }) {
  const isHeadOffice = useSession(({ user }) => user.branchNum === HEAD_OFFICE);
  const { run: edit } = useRequest(
    async (asCopy: boolean) => {
      const [read, productCategories] = await Promise.all([
        readRecord(item.item_num!),
        getCategoryList({ keyword: '' }),
      ]);
      return { item: asCopy ? copyOfProduct(read) : read, settingParams, productCategories };
    },
    { onSuccess: (opened) => navigation.replace('setting-center/new-goods-info/edit', opened) },
  );
  if (!isHeadOffice) return null;
  const mayEdit = mayInBase(`${ARCHIVE}编辑`);
  return (
    <RecordActions
      actions={[
        ...(mayEdit ? [{ title: $t({ defaultMessage: '编辑' }), onPress: () => void edit(false) }] : []),
        ...(mayInBase(`${ARCHIVE}新增`)
          ? [{ title: $t({ defaultMessage: '复制' }), onPress: () => void edit(true) }]
          : []),
      ]}
      pictures={mayEdit ? picturesOf(item) : undefined}
    />
  );
}

/** Shows the record of a company's product. */
function ProductDetail({ route }: ScreenProps<Params>) {
  const { item, settingParams } = route.params ?? {};
  if (!item) return <NoData />;
  const { item_name = '', spec } = item;
  return (
    <Page>
      <ScrollView>
        <Card>
          <GoodsItem itemName={item_name} itemSpec={spec} url={picturesOf(item)[0]?.url} numberOfLines={3} />
        </Card>
        {productFacts(item, settingParams ?? {}).map((group) => (
          <InfoCard key={group.title} {...group} />
        ))}
        <UnitTable item={item} />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/detail',
  component: ProductDetail,
  options: ({ navigation, route }) => ({
    title: $t({ defaultMessage: '商品明细' }),
    headerRight: route.params?.item ? () => <ProductActions navigation={navigation} {...route.params} /> : undefined,
  }),
});
