import { type MallEnvelope, type MallOption, type MallPage, type MallPaging, mall, whole } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';

/** A store of the online mall. What the app doesn't show goes back unchanged. */
export interface ZorvaneBranch {
  id: number;
  name: string;
  /** The name that buyers see. */
  show_name?: string;
  enable?: boolean;
  /** The store is open in the mall. */
  local_enable?: boolean;
  /** The store was closed by hand. */
  closed?: boolean;
  pick_types?: string[] | null;
  printer_id?: number;
  printer_plan_id?: number;
  label_printer_id?: number;
  label_printer_plan_id?: number;
}

interface StorePage extends MallPage<ZorvaneBranch> {
  /** How many were found, over all pages. */
  total_elements?: number;
}
export const zorvaneBranchV2Page = mall.post<MallEnvelope<StorePage | undefined>, MallPaging & { name?: string }>(
  'branch.page',
  whole,
);
export const zorvaneBranchV2Read = mall.get<ZorvaneBranch | undefined, number>('branch.read', {
  write: (branch_id) => ({ branch_id }),
});
export const EDIT_STORES = mallRight('门店设置-编辑');
export const zorvaneBranchV2Update = mall.post<void, ZorvaneBranch>('branch.update', { right: EDIT_STORES });

// Printers and layouts of orders and labels

export type PlanType = 'normal' | 'label';

const asOptions = {
  read: (found: { id: number; name: string }[]) => found.map(({ id, name }) => ({ value: id, label: name })),
};
export const zorvanePrinterPage = mall.postList<MallOption, MallPaging & { branch_id: number; type: PlanType }>(
  'printer.page',
  asOptions,
);
export const zorvanePrinterPlanPage = mall.postList<MallOption, MallPaging & { printer_plan_type: PlanType }>(
  'printer.plan.page',
  asOptions,
);

interface PlanChoice {
  branch_ids: number[];
  printer_id: number;
  plan_id: number;
  plan_type: PlanType;
}
export const zorvaneBranchV2PrinterChoose = mall.post<void, PlanChoice>('printer.plan.choose', { right: EDIT_STORES });
