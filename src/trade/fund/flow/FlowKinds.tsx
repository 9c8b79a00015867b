import { SortChips } from '#/components/filter/SortChips';
import { inWords } from '#/services/text/storedWords';

interface Props {
  kinds: readonly string[];
  chosen?: string;
  onChange: (kind: string) => void;
}

/** What flows can be narrowed to. Some channels know no kinds. */
export const FlowKinds = ({ kinds, chosen, onChange }: Props) =>
  kinds.length > 0 && (
    <SortChips
      isOrder={false}
      columns={kinds.map((name) => ({ key: name, name: inWords(name) }))}
      sort={chosen ? [chosen, 'DESC'] : undefined}
      onPress={onChange}
    />
  );
