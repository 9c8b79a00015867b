import { confirm } from '#/components/overlay/ask';
import { type Joining, joinChanges } from '#/documents/readAgain';
import type { Step } from '#/documents/steps';
import type { MallOption } from '#/services/mall/mall';
import { mallRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import type { Edited } from '#/trade/mall/stockChange';
import {
  EDIT_STORES,
  type PlanType,
  type ZorvaneBranch,
  zorvaneBranchV2PrinterChoose,
  zorvaneBranchV2Read,
  zorvaneBranchV2Update,
  zorvanePrinterPage,
  zorvanePrinterPlanPage,
} from '#/trade/mall/store/zorvaneBranchService';

/** Printers for orders or labels, and their layouts. */
interface PrintOffer {
  printers: MallOption[];
  plans: MallOption[];
}

async function readOffer(branch_id: number, type: PlanType): Promise<PrintOffer> {
  const [printers, plans] = await Promise.all([
    zorvanePrinterPage({ ...ALL_ROWS, branch_id, type }),
    zorvanePrinterPlanPage({ ...ALL_ROWS, printer_plan_type: type }),
  ]);
  return { printers, plans };
}

async function readStore(id: number): Promise<ZorvaneBranch> {
  const store = await zorvaneBranchV2Read(id);
  if (!store) throw new Error($t({ defaultMessage: '门店已变化，请返回后刷新' }));
  return store;
}

export async function loadSettings(branch_id: number) {
  const [store, normal, label] = await Promise.all([
    readStore(branch_id),
    readOffer(branch_id, 'normal'),
    readOffer(branch_id, 'label'),
  ]);
  return { store, normal, label };
}

/** Whether the store can be opened or closed here. One that is disabled without any way of delivery can't. */
export const maySwitch = ({ enable, pick_types }: ZorvaneBranch): boolean =>
  may(mallRight('门店设置-门店状态')) && (enable !== false || !!pick_types?.length);

/** Asks before a store is disabled, as buyers then see neither the store nor its goods. */
export const mayDisable = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '禁用门店后，门店在小程序端将不可见，门店所有商品也将同步移除，确定禁用吗？' }));

const PRINTERS = {
  normal: ['printer_id', 'printer_plan_id'],
  label: ['label_printer_id', 'label_printer_plan_id'],
} as const;

/** Saves the chosen printers and layouts, which have a call of their own. */
async function choosePlans(store: ZorvaneBranch): Promise<void> {
  for (const plan_type of ['normal', 'label'] as const) {
    const [printer_id, plan_id] = PRINTERS[plan_type].map((field) => store[field]);
    if (printer_id && plan_id)
      await zorvaneBranchV2PrinterChoose({ branch_ids: [store.id], printer_id, plan_id, plan_type });
  }
}

/** Saves the settings of a store. `facts` are the texts of its form. */
export const savingStore = (facts: Joining<ZorvaneBranch>['facts']): Step<Edited<ZorvaneBranch>> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(EDIT_STORES),
  checks: [() => confirm($t({ defaultMessage: '请确认是否保存?' }), { title: $t({ defaultMessage: '保存门店设置' }) })],
  async act({ opened, typed }) {
    const now = await readStore(typed.id);
    // Changes of others since the settings were opened are kept.
    const store = await joinChanges({ opened, held: typed, now }, { facts });
    await choosePlans(store);
    await zorvaneBranchV2Update(store);
  },
});
