import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { type FormRow, picked } from '#/components/form/formRows';
import { useEdited } from '#/components/form/useEdited';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { pickFrom } from '#/components/picker/pickFrom';
import { Scanner } from '#/devices/scanner/Scanner';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { UserCenterBranch } from '#/services/user/userCenterService';
import { EDIT_LOCATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import { pickProductSpec, searchProduct } from '#/trade/goods/company/companyPickers';
import {
  type LocationDraft,
  locationKey,
  locationProblem,
  locationWithGoods,
  newLocation,
} from '#/trade/goods/company/locationDraft';
import {
  placeGoods,
  updateWarehouseLocationInfo,
  type WarehouseLocation,
} from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  /** The location in the list. */
  value?: LocationDraft;
  newItem?: boolean;
}

const pickBranch = async (value: LocationDraft['branch_dto']) =>
  (await pickFrom<[UserCenterBranch]>('setting-center/warehouse-location-info/select-branch', { value }))?.[0];

function LocationEditor({ navigation, route }: ScreenProps<Params>) {
  const { value = {}, newItem = false } = route.params ?? {};
  const [draft, setDraft, letGo] = useEdited<LocationDraft>(() =>
    newItem ? { ...value, ...newLocation(getSession()) } : value,
  );
  const mayEdit = mayInBase(EDIT_LOCATIONS);

  // A save that keeps the place can be repeated safely.
  const send = locationKey(draft) === locationKey(value) ? updateWarehouseLocationInfo : placeGoods;
  const { run: save } = useRequest(
    (location: WarehouseLocation) =>
      send({ ...location, store_location: location.store_location.trim(), old_location: value }),
    {
      onSuccess: () => {
        letGo();
        navigation.replace('setting-center/warehouse-location-info/result', {
          type: 'success',
          title: newItem ? $t({ defaultMessage: '库位设置新增成功' }) : $t({ defaultMessage: '库位设置更新成功' }),
        });
      },
    },
  );
  const submit = async () => {
    const problem = locationProblem(draft);
    if (problem) return Modal.error(problem);
    const question = $t({ defaultMessage: '请确认是否保存库位设置?' });
    if (await confirm(question, { ok: $t({ defaultMessage: '确认' }) })) void save(draft as WarehouseLocation);
  };
  const scan = (store_location: string) => {
    setDraft((held) => ({ ...held, store_location }));
    return Scanner.success();
  };

  const rows: FormRow<LocationDraft>[] = [
    {
      type: 'choice',
      title: $t({ defaultMessage: '商品名称' }),
      required: true,
      text: draft.item?.item_name,
      open: () => picked(searchProduct(), (_, goods) => locationWithGoods(goods)),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '规格名称' }),
      required: true,
      text: draft.item_spec?.spec_name,
      open: async () => {
        const { item_num, spec_num } = draft;
        if (!item_num) return void Modal.error($t({ defaultMessage: '请先选择商品' }));
        const params = { itemNum: String(item_num), value: { spec_num }, combineProduct: false };
        return picked(pickProductSpec(params), (_, spec) => ({ item_spec: spec, spec_num: spec.spec_num }));
      },
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '门店名称' }),
      required: true,
      text: draft.branch_dto?.name,
      open: () => picked(pickBranch(draft.branch_dto), (_, branch) => ({ branch_dto: branch, branch_id: branch.id })),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '库位信息' }),
      field: 'store_location',
      required: true,
      scan: true,
      placeholder: $t({ defaultMessage: '请输入库位信息' }),
    },
  ];

  return (
    <FormPage draft={draft} onChange={setDraft} groups={[{ rows }]} readOnly={!mayEdit}>
      {mayEdit && <Scanner onSuccess={scan} />}
      {mayEdit && <ConfirmFooter onPress={() => void submit()} />}
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/warehouse-location-info/edit',
  component: LocationEditor,
  options: ({ route }) => ({
    title: route.params?.newItem ? $t({ defaultMessage: '新增库位设置' }) : $t({ defaultMessage: '编辑库位设置' }),
  }),
});
