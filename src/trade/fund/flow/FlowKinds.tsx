import { SortChips } from '#/components/filter/SortChips';
import { inWords } from '#/services/text/storedWords';

interface Props {
  kinds: readonly string[];
  chosen?: string;
  onChange: (kind: string) => void;
}

/** The filter by kinds of flows. Some channels have none. */
export const FlowKinds = ({ kinds, chosen, onChange }: Props) =>
  kinds.length > 0 && (
    <SortChips
      isOrder={false}
      columns={kinds.map((name) => ({ key: name, name: inWords(name) }))}
      sort={chosen ? [chosen, 'DESC'] : undefined}
      onPress={onChange}
    />
  );
