import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { pickAssemblyGoods } from '#/screens/vio/assemble-split/pickAssemblyGoods';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import {
  type Assembly,
  addGoods,
  changeOrder,
  useIsAssembleSplitEditable,
} from '#/trade/production/assembly/assembleSplitDocument';
import {
  ASSEMBLE_DELETE,
  deleteAssembleSplitOrder,
  getCostPrice,
} from '#/trade/production/assembly/assembleSplitService';
import {
  computeItemCostPrice,
  computeItemPrice,
  computeMainPrice,
  computeQuantities,
} from '#/trade/production/assembly/kitMoney';

interface Props {
  assembly: Assembly;
  order: AssembleSplitOrder;
  index: number;
}

/** Reads the stock prices of the kit and its parts. */
const readCosts = ({ storehouseNum, branchNum, details, itemNum, assembleSplitLotNumber }: AssembleSplitOrder) =>
  getCostPrice({
    storehouseNum,
    branchNum,
    details: [...details, { itemNum, itemLotNumber: assembleSplitLotNumber }].map((each) => ({
      itemNum: each.itemNum,
      inventoryLnDetailLotNumber: each.itemLotNumber,
    })),
  });

/** The actions of one order of kits. */
export function AssemblyActions({ assembly, order, index }: Props) {
  const isEditable = useIsAssembleSplitEditable(order);
  const isSaved = !!order.orderFid;
  const mayDelete = useMay(ASSEMBLE_DELETE);
  const mayAdd = useSession(({ setting }) => setting.canChangeSpiltDetail);
  const change = (edit: (order: AssembleSplitOrder) => AssembleSplitOrder) => changeOrder(assembly, index, edit);
  const { run: takeCosts } = useRequest(readCosts, {
    onSuccess: (costs) => change((now) => computeItemCostPrice(now, costs)),
  });
  const entryOf = useMenuSteps(assembly);
  const remove = removal(
    $t({ defaultMessage: '请确认是否删除？' }),
    {
      isOffered: (now: AssembleSplitOrder) => !!now.orderFid && now.orderState === 1 && mayDelete,
      act: ({ orderFid }) => deleteAssembleSplitOrder({ orderFid }),
      after: () => showDone('vio/assemble-split/orders', { title: $t({ defaultMessage: '删除成功' }) }),
    },
    $t({ defaultMessage: '删除' }),
  );

  const add = async () => {
    const picked = await pickAssemblyGoods(order);
    if (picked) change(addGoods(...picked));
  };

  const isCombined = order.assembleSplitType === '组合';
  const actions: (HeaderAction | false)[] = [
    isSaved && { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    isEditable && mayAdd && { title: $t({ defaultMessage: '添加商品' }), onPress: () => void add() },
    isEditable &&
      isCombined && {
        title: $t({ defaultMessage: '计算明细数量' }),
        onPress: () => change(computeQuantities),
      },
    isEditable &&
      isCombined && { title: $t({ defaultMessage: '计算组合单价' }), onPress: () => change(computeMainPrice) },
    isEditable &&
      !isCombined && { title: $t({ defaultMessage: '计算明细成本' }), onPress: () => change(computeItemPrice) },
    isSaved &&
      isEditable &&
      isCombined && { title: $t({ defaultMessage: '读取库存成本' }), onPress: () => void takeCosts(order) },
    entryOf(remove, order),
  ];
  return <HeaderOperators actions={actions.filter((action) => !!action)} />;
}
