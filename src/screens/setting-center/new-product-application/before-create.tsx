import { useRequest } from '#/components/hooks/useRequest';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationStart } from '#/trade/goods/ApplicationStart';
import { EDIT_APPLICATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import { searchProduct } from '#/trade/goods/company/companyPickers';
import { newProductApplication } from '#/trade/goods/companyApplication/startApplication';

function NewApplication({ navigation }: ScreenProps) {
  const { run: begin } = useRequest(newProductApplication, {
    onSuccess: (opened) => navigation.navigate('setting-center/new-product-application/edit', opened),
  });
  return (
    <ApplicationStart
      disabled={!mayInBase(EDIT_APPLICATIONS)}
      pickSimilar={searchProduct}
      nameOf={({ item_name }) => item_name}
      onStart={(name, similar) => void begin(name, similar?.item_num)}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/new-product-application/before-create',
  component: NewApplication,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
