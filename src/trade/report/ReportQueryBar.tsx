import { Queries } from '#/components/filter/Queries';
import { Branch } from '#/components/picker/Branch';
import { pickBranches } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { useSession } from '#/services/session/session';
import type { ReportQuery } from '#/trade/report/reportService';

interface Props {
  value: ReportQuery;
  onChange: (query: ReportQuery) => void;
  /** Offers a range of the user's own. Default: true. */
  customDate?: boolean;
  /** Offers the year too. */
  selectYear?: boolean;
}

/**
 * The branches and the period of a report. The screen holds the query and loads by it:
 * `const [query, setQuery] = useState(getDefaultReportParams); const figures = useLoad(() => load(query), [query]);`
 */
export function ReportQueryBar({ value, onChange, customDate, selectYear }: Props) {
  const user = useSession((state) => state.user);
  const { start, end, type, branches } = value;
  const pick = usePicker(pickBranches, (chosen) => onChange({ ...value, branches: chosen }));
  return (
    <Queries
      value={{ start, end, type }}
      onChange={(period) => onChange({ ...value, ...period })}
      customDate={customDate}
      selectYear={selectYear}
      other={
        !value.isOneBranch && (
          <Branch branches={branches} user={user} onPress={() => void pick({ value: branches, multiple: true })} />
        )
      }
    />
  );
}
