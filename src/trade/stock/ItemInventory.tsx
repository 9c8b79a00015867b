import { useLoad } from '#/components/hooks/useLoad';
import { Text } from '#/components/text/Text';
import { quantityIn } from '#/services/documents/quantityText';
import { getItemInventories, getItemLots } from '#/services/goods/goodsService';
import { quotient } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

interface Place {
  itemNum: number;
  storehouseNum: number;
  branchNum: number;
  itemLotNumber?: string;
}

interface Stock {
  amount?: number;
  assistAmount?: number;
}

interface Units {
  itemUseRate: number;
  itemUseUnit: string;
  itemUnit: string;
  /** Whether the assist quantity is shown, for goods that have one. */
  showItemAssistAmount: boolean;
  branchRdc: boolean;
}

async function findStock({ itemNum, storehouseNum, branchNum, itemLotNumber }: Place): Promise<Stock> {
  if (itemLotNumber) {
    const lot = (await getItemLots(itemNum, storehouseNum)).find(({ lotNumber }) => lotNumber === itemLotNumber);
    return { amount: lot?.lotAmount || undefined };
  }
  const [found] = await getItemInventories({ itemNums: [itemNum], branchNum, storehouseNum });
  return { amount: found?.inventoryAmount, assistAmount: found?.inventoryAssistAmount };
}

/** Returns the stock as text: in base units for a shop, in the use unit for a distribution centre. */
export function inventoryText({ amount, assistAmount }: Stock, units: Units): string {
  const { itemUseRate, itemUseUnit, itemUnit, showItemAssistAmount, branchRdc } = units;
  if (!branchRdc && amount) return quantityIn(amount, itemUnit);
  const inUseUnit = amount === undefined ? '---' : quotient(amount, itemUseRate || 1);
  const counted = (showItemAssistAmount && assistAmount) || inUseUnit;
  const inBaseUnit = branchRdc && itemUnit !== itemUseUnit && amount ? ` (${quantityIn(amount, itemUnit)})` : '';
  return quantityIn(counted, branchRdc ? itemUseUnit : itemUnit) + inBaseUnit;
}

/** Shows the stock of a product, or of one lot, in a storehouse. */
export function ItemInventory({ itemNum, storehouseNum, branchNum, itemLotNumber, ...units }: Place & Units) {
  const { data: stock = {} } = useLoad(
    () => findStock({ itemNum, storehouseNum, branchNum, itemLotNumber }),
    [itemNum, storehouseNum, branchNum, itemLotNumber],
  );
  return (
    <Text size="sm" color="grey">
      {$t({ defaultMessage: '库存：{quantity}' }, { quantity: inventoryText(stock, units) })}
    </Text>
  );
}
