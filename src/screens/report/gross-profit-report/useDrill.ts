import { useRequest } from '#/components/hooks/useRequest';
import { pickColumns } from '#/components/wheel/pickColumns';
import {
  dimensionGroups,
  dimensionNames,
  type GrossProfitDimension,
} from '#/screens/report/gross-profit-report/grossProfit';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { GroupRow, ReportGroup, ShownReport } from '#/trade/report/report';
import { reportWithin } from '#/trade/report/reportWithin';

/** The parameters of the screens behind a pressed row. A scanned product passes no dimensions. */
export interface GrossProfitDrillParams extends Partial<ShownReport> {
  /** The dimension of the rows. */
  showType?: GrossProfitDimension;
  /** The dimensions of the rows that were pressed so far, in their order. */
  hasOption?: readonly GrossProfitDimension[];
}

/** The screens by the number of pressed rows. */
const LEVELS: readonly RouteName[] = [
  'report/gross-profit-report/deep-detail',
  'report/gross-profit-report/deep-detail-other',
  'report/gross-profit-report/deep-detail-others',
];

const dimensions: readonly GrossProfitDimension[] = ['branch', 'category', 'item', 'department'];

async function choose(left: readonly GrossProfitDimension[]): Promise<GrossProfitDimension | undefined> {
  if (left.length < 2) return left[0];
  const names = dimensionNames();
  const options = left.map((value) => ({ value, label: names[value] }));
  const chosen = await pickColumns({ title: $t({ defaultMessage: '选择明细分组' }), columns: [options] });
  return chosen?.[0];
}

/**
 * Returns the function that makes the rows of a dimension. A press on a row opens its figures by another dimension. The
 * user chooses among the unused ones if there are several.
 */
export function useDrill(navigation: ScreenNavigation, passed: readonly GrossProfitDimension[] = []) {
  const { run: open } = useRequest(
    async (shown: ShownReport, row: GroupRow, hasOption: GrossProfitDimension[], showType: GrossProfitDimension) => {
      const group = dimensionGroups(shown.otherParams?.deepIndex)[hasOption.at(-1)!];
      return { ...(await reportWithin(shown, group, row)), hasOption, showType };
    },
    { onSuccess: (params) => navigation.push(LEVELS[params.hasOption.length - 1]!, params) },
  );
  return (dimension: GrossProfitDimension, look: Partial<ReportGroup> = {}): ReportGroup => {
    const hasOption = [...passed, dimension];
    const left = dimensions.filter((each) => !hasOption.includes(each));
    const press = async (row: GroupRow, shown: ShownReport) => {
      const showType = await choose(left);
      if (showType) await open(shown, row, hasOption, showType);
    };
    return { ...dimensionGroups()[dimension], ...look, onPress: left.length ? press : undefined };
  };
}
