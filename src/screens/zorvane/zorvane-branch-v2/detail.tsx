import { formFacts } from '#/components/form/formFacts';
import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import { loadSettings, mayDisable, maySwitch, savingStore } from '#/trade/mall/store/storeSettings';
import type { ZorvaneBranch } from '#/trade/mall/store/zorvaneBranchService';

export interface Params {
  branch_id: number;
}

type Settings = Awaited<ReturnType<typeof loadSettings>>;

const rows = (store: ZorvaneBranch, { normal, label }: Settings): FormGroup<ZorvaneBranch>[] => [
  { rows: [{ type: 'text', title: $t({ defaultMessage: '门店名称' }), field: 'name', locked: true }] },
  {
    rows: [
      { type: 'options', title: $t({ defaultMessage: '打印机' }), field: 'printer_id', options: normal.printers },
      {
        type: 'options',
        title: $t({ defaultMessage: '打印方案' }),
        field: 'printer_plan_id',
        options: normal.plans,
        locked: !store.printer_id,
      },
    ],
  },
  {
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '标签打印机' }),
        field: 'label_printer_id',
        options: label.printers,
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '标签打印方案' }),
        field: 'label_printer_plan_id',
        options: label.plans,
        locked: !store.label_printer_id,
      },
    ],
  },
  {
    rows: [
      { type: 'text', title: $t({ defaultMessage: '门店外部名称' }), field: 'show_name', locked: true },
      { type: 'switch', title: $t({ defaultMessage: '门店状态' }), field: 'local_enable', locked: !maySwitch(store) },
      { type: 'switch', title: $t({ defaultMessage: '手动打烊' }), field: 'closed' },
    ],
  },
];

/** Edits the order printing and the visibility of a mall store. */
const StoreSettings = ({ route }: ScreenProps<Params>) => {
  const { branch_id } = route.params;
  return (
    <Loaded from={useLoad(() => loadSettings(branch_id), [branch_id])}>
      {(settings) => (
        <EditedForm
          opened={settings.store}
          save={savingStore((store) => rows(store, settings).flatMap((group) => formFacts(store, group.rows)))}
          list={{ route: 'zorvane/zorvane-branch-v2/list' }}
          groups={(typed) => rows(typed, settings)}
          keepsFields
          mayChange={(typed, next) => !typed.local_enable || next.local_enable || mayDisable()}
        />
      )}
    </Loaded>
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-branch-v2/detail',
  component: StoreSettings,
  options: { title: $t({ defaultMessage: '商城门店设置' }) },
});
