import { AssemblyHeader, AssemblyOrders, type Params } from '#/screens/vio/assemble-split/AssemblyOrders';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type { Params };

export const StackScreen = defineScreen<Params>({
  name: 'vio/assemble-split/order',
  component: AssemblyOrders,
  options: { title: $t({ defaultMessage: '组合拆分' }), headerRight: () => <AssemblyHeader /> },
});
