import { confirm } from '#/components/overlay/ask';
import type { Step } from '#/documents/steps';
import { layOver } from '#/services/documents/changes';
import type { MallOption } from '#/services/mall/mall';
import { mallRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import {
  type PlanType,
  type ZorvaneBranch,
  zorvaneBranchV2PrinterChoose,
  zorvaneBranchV2Read,
  zorvaneBranchV2Update,
  zorvanePrinterPage,
  zorvanePrinterPlanPage,
} from '#/trade/mall/store/zorvaneBranchService';

/** What orders, or labels, can be printed on, and how they can look. */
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

/** A store that can't be used at all isn't opened here. */
export const maySwitch = ({ enable, pick_types }: ZorvaneBranch): boolean =>
  may(mallRight('门店设置-门店状态')) && (enable !== false || !!pick_types?.length);

/** Buyers lose the store and its goods. */
export const mayDisable = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '禁用门店后，门店在小程序端将不可见，门店所有商品也将同步移除，确定禁用吗？' }));

interface EditedStore {
  opened: ZorvaneBranch;
  typed: ZorvaneBranch;
}

async function choosePlan(id: number, plan_type: PlanType, printer_id?: number, plan_id?: number): Promise<void> {
  if (printer_id && plan_id) await zorvaneBranchV2PrinterChoose({ branch_ids: [id], printer_id, plan_id, plan_type });
}

export const savingStore = (after: () => void): Step<EditedStore> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(mallRight('门店设置-编辑')),
  checks: [() => confirm($t({ defaultMessage: '请确认是否保存?' }), { title: $t({ defaultMessage: '保存门店设置' }) })],
  async act({ opened, typed }) {
    await choosePlan(typed.id, 'normal', typed.printer_id, typed.printer_plan_id);
    await choosePlan(typed.id, 'label', typed.label_printer_id, typed.label_printer_plan_id);
    // What others have changed since the settings were opened stays.
    const now = await readStore(typed.id);
    await zorvaneBranchV2Update(layOver({ opened, held: typed, now }));
  },
  after,
});
