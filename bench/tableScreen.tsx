import type { RegisteredScreen } from '../src/app/registry';
import { performanceColumns } from '../src/screens/report/branch-performance-summary-report/branchPerformance';
import { defineScreen, type ScreenProps } from '../src/services/navigation/screenDefinition';
import { DataTable } from '../src/trade/report/DataTable';

interface Params {
  rows: number;
}

/** Shows the widest report, with the number of branches from the parameters. */
function LongTable({ route }: ScreenProps<Params>) {
  const cols = performanceColumns();
  const data = Array.from({ length: route.params.rows }, (_, row) => ({
    branchName: `人民路${row + 1}店`,
    ...Object.fromEntries(cols.map(({ key }, column) => [key, ((row * 37 + column * 101) % 9973) * 1.37])),
  }));
  return <DataTable titleCol={{ key: 'branchName', name: '门店名称' }} cols={cols} data={data} />;
}

const StackScreen = defineScreen<Params>({ name: 'common/long-table', component: LongTable });

/** Replaces the registry in the app that scrolls this table. */
export const screens: RegisteredScreen[] = [{ name: StackScreen.name, load: async () => ({ StackScreen }) }];
