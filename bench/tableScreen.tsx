import type { RegisteredScreen } from '../src/app/registry';
import { FrozenTable } from '../src/components/table/FrozenTable';
import { defineScreen, type ScreenProps } from '../src/services/navigation/screenDefinition';

interface Params {
  rows: number;
  columns: number;
}

/** A table of as many rows and columns as the screen is opened with. */
function LongTable({ route }: ScreenProps<Params>) {
  const { rows, columns } = route.params;
  return (
    <FrozenTable
      title={{ name: '门店' }}
      columns={Array.from({ length: columns }, (_, column) => ({ name: `第${column + 1}列` }))}
      rows={Array.from({ length: rows }, (_, row) => ({
        key: String(row),
        name: `人民路${row + 1}店`,
        cells: Array.from({ length: columns }, (_, column) => (((row * 37 + column * 101) % 9973) * 1.37).toFixed(2)),
      }))}
    />
  );
}

const StackScreen = defineScreen<Params>({ name: 'bench/table', component: LongTable });

/** Takes the place of the registry in the app that scrolls this table. */
export const screens: RegisteredScreen[] = [{ name: StackScreen.name, load: async () => ({ StackScreen }) }];
