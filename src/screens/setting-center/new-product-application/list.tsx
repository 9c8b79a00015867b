import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { DocumentList } from '#/documents/DocumentList';
import { showDone } from '#/documents/resultPage';
import {
  applicationFilter,
  type CompanyApplicationFilter,
  findNewProductApplications,
  usualNewProductFilter,
} from '#/screens/setting-center/new-product-application/applicationFilter';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationCard } from '#/trade/goods/ApplicationCard';
import { DELETE_APPLICATIONS, EDIT_APPLICATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import {
  type ApplicationRow,
  askingBranch,
  type ItemStatus,
  PosItemStatus,
} from '#/trade/goods/companyApplication/application';
import { unlockApplication } from '#/trade/goods/companyApplication/applicationLock';
import { deleteNewProductApplicationById } from '#/trade/goods/companyApplication/newProductApplicationService';
import { openProductApplication } from '#/trade/goods/companyApplication/openApplication';

const tabs = (): { key: ItemStatus; title: string }[] => [
  { key: 'AUDITING', title: $t({ defaultMessage: '待审核' }) },
  { key: 'PASS', title: $t({ defaultMessage: '审核通过', description: 'state' }) },
  { key: 'FAILED', title: $t({ defaultMessage: '审核未通过' }) },
];

/** Shows the goods that the company's shops have applied for. */
function Applications({ navigation }: ScreenProps) {
  const { run: open } = useRequest(openProductApplication, {
    onSuccess: (opened) => navigate('setting-center/new-product-application/edit', opened),
    onLate: ({ item, locked }) => locked && unlockApplication(item.apply_id!),
  });
  const { run: remove } = useRequest(
    (apply_id: number) => deleteNewProductApplicationById({ apply_id, ...askingBranch() }),
    {
      onSuccess: () =>
        showDone('setting-center/new-product-application/list', { title: $t({ defaultMessage: '删除成功' }) }),
    },
  );
  const askAndRemove = async ({ apply_positem_fid }: ApplicationRow) => {
    const ok = $t({ defaultMessage: '确认' });
    if (await confirm($t({ defaultMessage: '是否确认删除？' }), { ok })) void remove(apply_positem_fid);
  };

  return (
    <DocumentList<ApplicationRow, CompanyApplicationFilter>
      navigation={navigation}
      tabs={tabs()}
      search={{ placeholder: $t({ defaultMessage: '输入名称、代码、条码或速记码' }), delay: 500 }}
      filter={{ defaultValue: usualNewProductFilter, data: applicationFilter() }}
      fetch={findNewProductApplications}
      keyExtractor={({ apply_positem_fid }) => String(apply_positem_fid)}
      renderItem={(row) => {
        const { pos_item_dto: goods = {} } = row;
        return (
          <ApplicationCard
            name={goods.item_name}
            pinyin={goods.store_item_pinyin}
            type={goods.item_type}
            code={goods.item_code}
            barcode={goods.item_barcode}
            branchName={row.branch_name}
            time={row.apply_positem_create_time}
            memo={goods.item_memo}
            onPress={() => void open(row)}
          />
        );
      }}
      swipe={(row) =>
        row.apply_positem_state_code === PosItemStatus.AUDITING && mayInBase(DELETE_APPLICATIONS)
          ? [{ text: $t({ defaultMessage: '删除' }), onPress: () => void askAndRemove(row) }]
          : []
      }
      footer={
        <ConfirmFooter
          disabled={!mayInBase(EDIT_APPLICATIONS)}
          onPress={() => navigate('setting-center/new-product-application/before-create')}
        >
          {$t({ defaultMessage: '新品申请' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/new-product-application/list',
  component: Applications,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
