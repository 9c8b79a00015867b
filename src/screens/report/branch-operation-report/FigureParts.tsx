import {
  askBoth,
  type OperationFigure,
  type PartsParams,
  paired,
} from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { PeriodFigures } from '#/screens/report/branch-operation-report/PeriodFigures';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

interface Props extends ScreenProps<PartsParams> {
  report: string;
  figures: readonly OperationFigure[];
}

/** Shows the parts of a total. A press opens the branches behind a part. */
export function FigureParts({ navigation, route, report, figures }: Props) {
  const load = async (period: OperationPeriod) => {
    const replies = await askBoth(period, { report, figures: figures.map(({ key }) => key) });
    const rows = figures.map((figure) => ({
      ...paired(figure, replies, ({ summary }) => summary),
      onPress: () =>
        navigation.navigate('report/branch-operation-report/branch-data', {
          report: { ...figure, path: report },
          date: period.group,
        }),
    }));
    return [{ rows }];
  };
  return <PeriodFigures navigation={navigation} date={route.params.date} load={load} />;
}
