import { pickFrom } from '#/components/picker/pickFrom';
import type { MaterialGoods } from '#/trade/production/order/materials';
import type { ProcessingGoods } from '#/trade/production/order/processingOrder';

/** Asks for the goods to produce. Goods that were chosen before keep their quantity and materials. */
export const pickProcessedGoods = async (value: readonly ProcessingGoods[]): Promise<ProcessingGoods[] | undefined> =>
  (await pickFrom<[ProcessingGoods[]]>('wms/production-process/processitem', { value, multiple: true }))?.[0];

export const pickMaterial = async (): Promise<MaterialGoods | undefined> =>
  (
    await pickFrom<[MaterialGoods[]]>('wms/production-process/processmaterialitem', { value: [], multiple: false })
  )?.[0]?.[0];

/** Opens the materials of the goods. Returns the edited goods once the user has confirmed them. */
export const editProcessing = async (
  goods: ProcessingGoods,
  storehouseNum: number,
): Promise<ProcessingGoods | undefined> =>
  (await pickFrom<[ProcessingGoods]>('wms/production-process/order', { goods, storehouseNum }))?.[0];
