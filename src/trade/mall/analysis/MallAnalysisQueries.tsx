import { Queries } from '#/components/filter/Queries';
import { usePicker } from '#/components/picker/usePicker';
import { StoreName } from '#/components/text/StoreName';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { MallAnalysisQuery } from '#/trade/mall/analysis/mallQuery';
import { pickMallStores } from '#/trade/mall/pickMallStores';

/** A second choice of the bar, beside the period. */
export interface QueryChoice<Query> {
  chosen: (query: Query) => readonly Option<number>[];
  /** Lets the user choose other records. Resolves to the changed fields of the query. */
  pick: (query: Query) => Promise<Partial<Query> | undefined>;
  label: string;
  /** Shown when nothing is chosen, and when more than three are. */
  all: string;
  many: string;
}

export const storeChoice = (multiple: boolean): QueryChoice<MallAnalysisQuery> => ({
  chosen: ({ stores }) => stores,
  async pick({ stores: value }) {
    const stores = await pickMallStores(value, { multiple });
    return stores && { stores };
  },
  label: $t({ defaultMessage: '选择门店' }),
  all: $t({ defaultMessage: '全部门店' }),
  many: $t({ defaultMessage: '多个门店' }),
});

interface Props<Query> {
  params: Query;
  /** Gets the whole query. */
  onChange: (query: Query) => void;
  choice: QueryChoice<Query>;
}

const MOST_NAMES = 3;

/** The bar above a dashboard of the mall: the period, and the stores or the activities that it is about. */
export function MallAnalysisQueries<Query extends MallAnalysisQuery>({ params, onChange, choice }: Props<Query>) {
  const pick = usePicker(choice.pick, (change) => onChange({ ...params, ...change }));
  const chosen = choice.chosen(params);
  const names = chosen.map(({ label }) => label).join() || choice.all;
  const { start, end, type } = params;
  return (
    <Queries
      limitTime
      value={{ start, end, type }}
      onChange={(period) => onChange({ ...params, ...period })}
      other={
        <StoreName label={choice.label} onPress={() => void pick(params)}>
          {chosen.length > MOST_NAMES ? choice.many : names}
        </StoreName>
      }
    />
  );
}
